namespace Velorn.Engine.Rendering;

/// <summary>Single blades of grass, for materials with <see cref="Shading.Meadow"/>.</summary>
public static class Blades
{
    /// <summary>A blade that bends over towards one side. Its foot is a point, as nobody sees between the others how wide it is.</summary>
    /// <param name="up">The way up from the ground there, which tells how it is lit.</param>
    /// <param name="bend">How far its tip is off, on the plan.</param>
    /// <param name="number">Any: blades of one number have one tone and one beat.</param>
    public static void Add(MeshBuilder build, Vector3 foot, Vector3 up, Vector2 bend, float height, float width, int number)
    {
        var away = bend.LengthSquared() > 0 ? Vector2.Normalize(bend) : Vector2.UnitX;
        var side = new Vector3(away.Y, 0, -away.X) * (width / 2);
        var knee = foot + new Vector3(bend.X * 0.22f, height * 0.45f, bend.Y * 0.22f);
        var root = Corner(build, foot, up, 0, number);
        var middle = Pair(build, knee, side, up, height * 0.45f, number);
        build.Triangle(root, middle, middle + 1);
        build.Triangle(middle, Tip(build, foot, bend, up, height, number), middle + 1);
    }

    /// <summary>The same as a single triangle.</summary>
    public static void AddPlain(MeshBuilder build, Vector3 foot, Vector3 up, Vector2 bend, float height, float width, int number)
    {
        var away = bend.LengthSquared() > 0 ? Vector2.Normalize(bend) : Vector2.UnitX;
        var root = Pair(build, foot, new Vector3(away.Y, 0, -away.X) * (width / 2), up, 0, number);
        build.Triangle(root, Tip(build, foot, bend, up, height, number), root + 1);
    }

    /// <summary>A corner of anything else that stands in the meadow, like a petal. It is not drawn wider from afar.</summary>
    public static int Corner(MeshBuilder build, Vector3 at, Vector3 up, float height, int number)
    {
        build.HasBlades = true;
        return build.Vertex(at, up, new(number + 0.5f, height));
    }

    private static int Pair(MeshBuilder build, Vector3 middle, Vector3 side, Vector3 up, float height, int number)
    {
        var first = build.Vertex(middle - side, up, new(number + 0.25f, height));
        build.Vertex(middle + side, up, new(number + 0.75f, height));
        return first;
    }

    private static int Tip(MeshBuilder build, Vector3 foot, Vector2 bend, Vector3 up, float height, int number) =>
        Corner(build, foot + new Vector3(bend.X, height, bend.Y), up, height, number);
}
