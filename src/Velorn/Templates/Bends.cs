namespace Velorn.Templates;

/// <summary>
/// Floors, ceilings and walls of a corridor that bends, each in one piece. Where pieces only meet, the light jumps from one
/// to the next, and the dark behind them shows through as a row of dots.
/// </summary>
public static class Bends
{
    /// <param name="areas">Rectangles on the plan (x, z), which touch or overlap.</param>
    public static SceneObject Floor(SceneObject parent, float height, Material material, params (Vector2 From, Vector2 To)[] areas) =>
        Lay(parent, "Floor", height, -Wall.Thickness, material, areas);

    /// <param name="areas">Rectangles on the plan (x, z), which touch or overlap.</param>
    public static SceneObject Ceiling(SceneObject parent, float height, Material material, params (Vector2 From, Vector2 To)[] areas) =>
        Lay(parent, "Ceiling", height, Wall.Thickness, material, areas);

    /// <summary>The wall around an outer corner, seen from one side only.</summary>
    /// <param name="corners">On the plan (x, z), each straight on from the last along an axis. Whoever looks at the wall sees them from left to right.</param>
    public static SceneObject Around(SceneObject parent, float bottom, float top, Material material, params Vector2[] corners)
    {
        var build = new MeshBuilder();
        foreach (var (left, right) in corners.Zip(corners.Skip(1)))
            build.Polygon(new(left.X, top, left.Y), new(right.X, top, right.Y), new(right.X, bottom, right.Y), new(left.X, bottom, left.Y));
        var wall = parent.Detail("Wall", build.Build("Bent wall"), material);
        foreach (var (left, right) in corners.Zip(corners.Skip(1)))
        {
            var way = Vector2.Normalize(right - left);
            var behind = right + new Vector2(-way.Y, way.X) * Wall.Thickness;
            Vector2 middle = (left + behind) / 2, size = Vector2.Abs(behind - left);
            wall.Add<BoxCollider>(solid => (solid.Centre, solid.Size) = (new(middle.X, (bottom + top) / 2, middle.Y), new(size.X, top - bottom, size.Y)));
        }
        return wall;
    }

    private static SceneObject Lay(SceneObject parent, string name, float height, float thickness, Material material, (Vector2 From, Vector2 To)[] areas)
    {
        float[] across = [.. areas.SelectMany(area => new[] { area.From.X, area.To.X }).Distinct().Order()];
        float[] along = [.. areas.SelectMany(area => new[] { area.From.Y, area.To.Y }).Distinct().Order()];
        var build = new MeshBuilder();
        foreach (var z in along)
            foreach (var x in across)
                build.Vertex(new(x, height, z), new(0, -MathF.Sign(thickness), 0), new(x, -z));
        for (var row = 0; row + 1 < along.Length; row++)
        {
            for (var column = 0; column + 1 < across.Length; column++)
            {
                var middle = new Vector2(across[column] + across[column + 1], along[row] + along[row + 1]) / 2;
                if (!Array.Exists(areas, area => middle.X > area.From.X && middle.X < area.To.X && middle.Y > area.From.Y && middle.Y < area.To.Y))
                    continue;
                int near = row * across.Length + column, far = near + across.Length;
                if (thickness < 0)
                    build.Quad(far, far + 1, near + 1, near);
                else
                    build.Quad(near, near + 1, far + 1, far);
            }
        }
        var laid = parent.Detail(name, build.Build(name), material);
        foreach (var (from, to) in areas)
            laid.Add<BoxCollider>(solid => (solid.Centre, solid.Size) =
                (new((from.X + to.X) / 2, height + thickness / 2, (from.Y + to.Y) / 2), new(to.X - from.X, MathF.Abs(thickness), to.Y - from.Y)));
        return laid;
    }
}
