namespace Velorn.Game.Player;

/// <summary>What happens to a player who is inside something solid.</summary>
internal sealed class InsideWalls(Controls player)
{
    /// <summary>Real seconds between two checks.</summary>
    private const float Interval = 0.1f;

    private float sinceCheck;
    private bool wasInside;

    /// <summary>Kills a player who is stuck inside the level at two checks in a row.</summary>
    public void Check()
    {
        if (!player.health.Lives || player.control.IsWatching || player.control.IsPaused)
            return;
        sinceCheck += player.World.Time.RealDelta;
        if (sinceCheck < Interval)
            return;
        sinceCheck = 0;
        var body = player.character;
        var half = new Vector3(0.8f * body.Radius, 0.45f * body.Height, 0.8f * body.Radius);
        var isInside = player.World.Physics.BoxOverlaps(player.Object.Position, half, player.Object.Rotation, player.m_groundCheckLayerMask, hitTriggers: false);
        if (isInside)
            Log.Info("!! INSIDE GEOMETRY !!");
        if (isInside && wasInside && player.CanKillPlayer)
        {
            player.KillCharacter(false);
            player.Flash("Hurt", new Harm(HarmKind.Squeeze, player.Object.Position));
        }
        wasInside = isInside;
    }

    /// <summary>Moves him out of something that appeared around him: to a place if there is one, or by the shortest way.</summary>
    public void PushOut(Collider thing, SceneObject? place)
    {
        var bounds = thing.Bounds;
        if (!player.World.Physics.BoxOverlaps(bounds.Centre, bounds.Extents, thing.Object.Rotation, 1 << GameLayers.Player))
            return;
        Log.Info("Player inside desired forced collision check!");
        var from = player.Object.Position;
        if (place.Exists())
        {
            player.Object.Position = place.Position with { Y = from.Y };
            return;
        }
        player.character.Move((thing.ClosestPoint(from) - from) with { Y = 0 });
    }
}
