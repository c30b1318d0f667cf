namespace Velorn.Game.Player;

/// <summary>Below the surface of lava there is nothing to see. Whoever dies in it goes on looking over it, and down at it.</summary>
internal static class SunkenView
{
    /// <summary>Above the surface, and how far he looks at most.</summary>
    private const float Above = 0.9f, Far = 8;

    private const float Turn = 0.5f, Directions = 8;

    public static void Show(Camera camera, SceneObject lava)
    {
        var eye = camera.Object;
        if (eye.Get<RigidBody>() is { } body)
            body.IsKinematic = true;
        var (start, turned) = (eye.Position, eye.Rotation);
        var to = start with { Y = lava.Position.Y + Above };
        var target = FarthestPoint(eye.World.Physics, to, eye.Forward) with { Y = lava.Position.Y };
        // Where the lava is narrow he looks steeply down.
        var last = Angles.Look(target - to);
        eye.TweenValue(0, 1, Turn, part => eye.SetPose(Vector3.Lerp(start, to, part), Quaternion.Slerp(turned, last, part)));
    }

    /// <summary>Where most of it lies before him; straight ahead, if that is as good as any.</summary>
    private static Vector3 FarthestPoint(PhysicsWorld physics, Vector3 from, Vector3 ahead)
    {
        var first = MathF.Atan2(ahead.X, ahead.Z);
        var (best, farthest) = (from + Vector3.UnitZ, 0f);
        for (var i = 0; i < Directions; i++)
        {
            var (sin, cos) = MathF.SinCos(first + i * MathF.Tau / Directions);
            var way = new Vector3(sin, 0, cos);
            var free = physics.RayCast(from, way, Far, out var hit, GameLayers.Ground, hitTriggers: false) ? Vector3.Distance(from, hit.Point) : Far;
            if (free > farthest + 0.1f)
                (best, farthest) = (from + way * (free / 2), free);
        }
        return best;
    }
}
