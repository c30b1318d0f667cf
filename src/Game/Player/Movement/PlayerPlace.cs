namespace Velorn.Game.Player;

/// <summary>Puts the player somewhere else at once, and turns him. Use it only while nothing is seen.</summary>
public sealed class PlayerPlace(Controls player)
{
    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static PlayerPlace? Instance => Controls.Instance?.place;

    /// <summary>Ground was found below the last place asked for.</summary>
    internal bool HasFoundGround { get; private set; }

    private SceneObject Body => player.player;

    /// <summary>Moves him to an object, looking in its direction.</summary>
    public void MoveTo(SceneObject place)
    {
        Body.Position = place.Position;
        Body.Rotation = Angles.FromEuler(0, place.WorldAngles.Y, 0);
        player.view.Face(place.WorldAngles.Y, 0);
    }

    /// <summary>Places him so that his view matches a camera's picture.</summary>
    public void LookOnFrom(Vector3 eye, Quaternion rotation)
    {
        var head = player.view.Head;
        Body.Rotation = Angles.FromEuler(0, Angles.ToEuler(rotation).Y, 0);
        head.LocalRotation = Angles.FromEuler(Angles.ToEuler(rotation).X, 0, 0);
        Body.Position += eye - head.Position;
        player.view.TakeAngles();
    }

    /// <summary>Turns him where he stands, looking straight ahead.</summary>
    public void TurnTo(Vector3 place)
    {
        var way = place - Body.Position;
        Body.WorldAngles = Body.WorldAngles with { Y = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees };
        player.view.Head.LocalAngles = default;
        player.view.TakeAngles();
    }

    /// <summary>Where he begins to play: everything that belongs to him comes along.</summary>
    internal void Begin(Vector3 position, Quaternion rotation)
    {
        var yaw = Angles.ToEuler(rotation).Y;
        player.Object.Root.SetPose(position, Quaternion.Identity);
        player.Object.LocalPosition = Vector3.Zero;
        Body.Rotation = Angles.FromEuler(0, yaw, 0);
        player.view.Face(yaw, 0);
        player.hasArrived = true;
    }

    /// <summary>Where he would stand on the ground below a point; the point itself if there is no ground in reach.</summary>
    internal Vector3 OnGroundBelow(Vector3 point, float reach)
    {
        var down = Controls.IsInverted ? Vector3.UnitY : -Vector3.UnitY;
        HasFoundGround = player.World.Physics.RayCast(point, down, reach, out var hit, player.m_groundCheckLayerMask, hitTriggers: false);
        var height = player.posture.IsCrouched ? Controls.m_crouchedHeight : player.posture.StandingHeight;
        return HasFoundGround ? hit.Point - down * (0.05f + height / 2) : point;
    }
}
