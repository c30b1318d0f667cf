namespace Velorn.Game.Player;

/// <summary>Below a press there is nothing to see. Whoever dies there is shown it from one step aside.</summary>
internal static class CrushedView
{
    /// <summary>From the press's middle: between it and the next one.</summary>
    private const float Away = 2.1f, Margin = 0.3f, Floor = 3;

    /// <summary>The press goes on between floor and ceiling: the view looks at its way, a little down.</summary>
    private const float Down = 0.25f;

    public static void Show(Camera camera, SceneObject press)
    {
        var eye = camera.Object;
        var back = eye.Forward with { Y = 0 };
        back = back.LengthSquared() > 0.01f ? -Vector3.Normalize(back) : Vector3.UnitZ;
        var aside = new Vector3(back.Z, 0, -back.X);
        var middle = press.Position with { Y = eye.Position.Y };
        // From the side on which he stood: from the other one, it would seem to have hit somebody else.
        var stood = eye.Position - middle;
        foreach (var way in new[] { back, -back, aside, -aside }.OrderByDescending(way => Vector3.Dot(way, stood)))
        {
            var place = middle + way * Away;
            if (!IsFree(eye.World.Physics, eye.Position, place))
                continue;
            if (eye.Get<RigidBody>() is { } body)
                body.IsKinematic = true;
            eye.SetPose(place, Angles.Look(middle - new Vector3(0, Down, 0) - place));
            return;
        }
    }

    /// <summary>Neither in a wall nor over a drop.</summary>
    private static bool IsFree(PhysicsWorld physics, Vector3 from, Vector3 place) =>
        !physics.RayCast(from, Vector3.Normalize(place - from), Vector3.Distance(from, place) + Margin, out _, GameLayers.Ground, hitTriggers: false)
        && physics.RayCast(place, -Vector3.UnitY, Floor, out _, GameLayers.Ground, hitTriggers: false);
}
