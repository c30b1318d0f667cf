namespace Velorn.Templates;

/// <summary>Pipes: they lead the eye along a wall, and over it to the next door.</summary>
public static class Pipes
{
    public static SceneObject Run(SceneObject parent, float radius, Material material, params ReadOnlySpan<Vector3> points)
    {
        var run = parent.Detail("Pipe", Forms.Tube(radius, points), material);
        for (var i = 0; i + 1 < points.Length; i++)
        {
            var way = points[i + 1] - points[i];
            var clamps = (int)(way.Length() / 3);
            for (var clamp = 1; clamp <= clamps; clamp++)
            {
                var collar = run.Detail("Collar", Shapes.Cylinder(radius * 1.22f, 0.09f, 14), Palette.Casing, points[i] + way * clamp / (clamps + 1));
                collar.LocalRotation = Angles.FromTo(Vector3.UnitY, way);
            }
        }
        return run;
    }
}
