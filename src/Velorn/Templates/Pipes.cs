namespace Velorn.Templates;

/// <summary>Pipes along walls, which lead the eye to the next door.</summary>
public static class Pipes
{
    public static SceneObject Run(SceneObject parent, float radius, Material material, params ReadOnlySpan<Vector3> points)
    {
        var run = parent.Detail("Pipe", Forms.Tube(radius, points), material);
        // A collar at the end, as if the pipe continued inside the wall.
        Collar(run, points[0], points[1] - points[0], radius * 1.7f, 0.05f);
        Collar(run, points[^1], points[^1] - points[^2], radius * 1.7f, 0.05f);
        for (var i = 0; i + 1 < points.Length; i++)
        {
            var way = points[i + 1] - points[i];
            var clamps = (int)(way.Length() / 3);
            for (var clamp = 1; clamp <= clamps; clamp++)
                Collar(run, points[i] + way * clamp / (clamps + 1), way, radius * 1.22f, 0.09f);
        }
        return run;
    }

    private static void Collar(SceneObject run, Vector3 at, Vector3 way, float radius, float length) =>
        run.Detail("Collar", Shapes.Cylinder(radius, length, 14), Palette.Casing, at).LocalRotation = Angles.FromTo(Vector3.UnitY, way);
}
