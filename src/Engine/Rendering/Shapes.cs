using System.Collections.Concurrent;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Simple shapes by their measures. The same measures give the same mesh, so that equal things are drawn
/// together. Texture coordinates are metres, so a material looks alike on large and small pieces: give a piece
/// its true size instead of scaling its object.
/// </summary>
public static class Shapes
{
    private static readonly ConcurrentDictionary<(string Kind, Vector3 Size, Vector3 More), Mesh> known = [];

    /// <summary>Around its middle.</summary>
    public static Mesh Box(float x, float y, float z) => Box(new Vector3(x, y, z));

    public static Mesh Box(Vector3 size) =>
        Once("Box", size, default, build => build.Box(Vector3.Zero, size));

    /// <summary>Around its middle, with softened edges that catch the light: furniture, panels, devices.</summary>
    public static Mesh BevelledBox(Vector3 size, float bevel = 0.02f) =>
        Once("BevelledBox", size, new Vector3(bevel), build => AddBevelledBox(build, size, bevel));

    public static Mesh BevelledBox(float x, float y, float z, float bevel = 0.02f) => BevelledBox(new Vector3(x, y, z), bevel);

    /// <summary>Upright, around its middle.</summary>
    public static Mesh Cylinder(float radius, float height, int sides = 20) =>
        Once("Cylinder", new Vector3(radius, height, sides), default, build => AddCylinder(build, radius, height, sides));

    /// <summary>Flat, facing up, around its middle.</summary>
    public static Mesh Plane(float x, float z) =>
        Once("Plane", new Vector3(x, 0, z), default,
            build => build.Rectangle(new Vector3(-x / 2, 0, z / 2), new Vector3(x, 0, 0), new Vector3(0, 0, -z)));

    /// <summary>Flat, upright, facing backwards (towards someone who looks along z), around its middle.</summary>
    public static Mesh Panel(float x, float y) =>
        Once("Panel", new Vector3(x, y, 0), default,
            build => build.Rectangle(new Vector3(-x / 2, y / 2, 0), new Vector3(x, 0, 0), new Vector3(0, -y, 0)));

    /// <summary>Solid steps that rise forwards. The origin is the middle of the lowest front edge.</summary>
    public static Mesh Stairs(float width, float height, float depth, int steps) =>
        Once("Stairs", new Vector3(width, height, depth), new Vector3(steps), build =>
        {
            var left = -width / 2;
            var rise = height / steps;
            var run = depth / steps;
            var across = new Vector3(width, 0, 0);
            for (var i = 0; i < steps; i++)
            {
                float bottom = i * rise, top = bottom + rise, front = i * run, back = front + run;
                build.Rectangle(new Vector3(left, top, front), across, new Vector3(0, -rise, 0));
                build.Rectangle(new Vector3(left, top, back), across, new Vector3(0, 0, -run));
                // The sides are cut from one piece: their texture runs on from step to step.
                build.Rectangle(new Vector3(left, top, back), new Vector3(0, 0, -run), new Vector3(0, -top, 0), new Vector2(depth - back, height - top));
                build.Rectangle(new Vector3(-left, top, front), new Vector3(0, 0, run), new Vector3(0, -top, 0), new Vector2(front, height - top));
            }
            build.Rectangle(new Vector3(-left, height, depth), -across, new Vector3(0, -height, 0));
            build.Rectangle(new Vector3(left, 0, 0), across, new Vector3(0, 0, depth));
        });

    /// <summary>A solid slope that rises forwards. The origin is the middle of the lowest front edge.</summary>
    public static Mesh Ramp(float width, float height, float depth) =>
        Once("Ramp", new Vector3(width, height, depth), default, build =>
        {
            Vector3 left = new(-width / 2, 0, 0), up = new(0, height, 0), forward = new(0, 0, depth);
            var across = new Vector3(width, 0, 0);
            build.Rectangle(left + up + forward, across, -up - forward);
            build.Rectangle(left + across + up + forward, -across, -up);
            build.Polygon(left + forward + up, left, left + forward);
            build.Polygon(left + across, left + across + forward + up, left + across + forward);
            build.Rectangle(left, across, forward);
        });

    public static Mesh Sphere(float radius, int sides = 24) =>
        Once("Sphere", new Vector3(radius, sides, 0), default, build => AddSphere(build, radius, sides), isMeasured: false);

    private static Mesh Once(string kind, Vector3 size, Vector3 more, Action<MeshBuilder> add, bool isMeasured = true) =>
        known.GetOrAdd((kind, size, more), _ =>
        {
            var build = new MeshBuilder();
            add(build);
            return build.Build(kind, isMeasured);
        });

    private static void AddCylinder(MeshBuilder build, float radius, float height, int sides)
    {
        Vector3 Around(int i, float y)
        {
            var angle = MathF.Tau * i / sides;
            return new Vector3(MathF.Sin(angle) * radius, y, -MathF.Cos(angle) * radius);
        }
        var top = height / 2;
        var previous = (Top: -1, Bottom: -1);
        for (var i = 0; i <= sides; i++)
        {
            var normal = Around(i, 0) / radius;
            var along = MathF.Tau * radius * i / sides;
            var edge = (Top: build.Vertex(Around(i, top), normal, new Vector2(along, 0)),
                Bottom: build.Vertex(Around(i, -top), normal, new Vector2(along, height)));
            if (i > 0)
                build.Quad(previous.Top, edge.Top, edge.Bottom, previous.Bottom);
            previous = edge;
        }
        AddCap(1);
        AddCap(-1);

        void AddCap(int side)
        {
            var corners = new Vector3[sides];
            for (var i = 0; i < sides; i++)
                corners[i] = Around(-i * side, top * side);
            build.Polygon(corners);
        }
    }

    private static void AddSphere(MeshBuilder build, float radius, int sides)
    {
        var rings = sides / 2;
        for (var ring = 0; ring <= rings; ring++)
        {
            var down = MathF.PI * ring / rings;
            for (var i = 0; i <= sides; i++)
            {
                var around = MathF.Tau * i / sides;
                var normal = new Vector3(MathF.Sin(around) * MathF.Sin(down), MathF.Cos(down), -MathF.Cos(around) * MathF.Sin(down));
                var at = build.Vertex(normal * radius, normal, new Vector2(around, down) * radius);
                if (ring > 0 && i > 0)
                    build.Quad(at - sides - 2, at - sides - 1, at, at - 1);
            }
        }
    }

    private static void AddBevelledBox(MeshBuilder build, Vector3 size, float bevel)
    {
        bevel = MathF.Min(bevel, MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.45f);
        var half = size / 2;
        var flat = half - new Vector3(bevel);
        ReadOnlySpan<Vector3> axes = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];

        // A corner of the box (each sign one way) as the face along an axis has it.
        Vector3 On(Vector3 signs, Vector3 axis) => signs * (flat + axis * bevel);

        // The faces, their texture upright: the way to the right and the way down.
        foreach (var (right, down) in (ReadOnlySpan<(Vector3, Vector3)>)[
            (Vector3.UnitX, -Vector3.UnitY), (-Vector3.UnitX, -Vector3.UnitY), (Vector3.UnitZ, -Vector3.UnitY),
            (-Vector3.UnitZ, -Vector3.UnitY), (Vector3.UnitX, -Vector3.UnitZ), (Vector3.UnitX, Vector3.UnitZ)])
        {
            var normal = Vector3.Cross(right, down);
            build.From(Seen.Near).Rectangle(On(normal - right - down, Vector3.Abs(normal)), right * flat * 2, down * flat * 2);
            build.From(Seen.Afar, bevel * 0.7f).Rectangle((normal - right - down) * half, right * half * 2, down * half * 2, new Vector2(-bevel)).From(Seen.Near);
        }
        for (var a = 0; a < 3; a++)
        {
            Vector3 axis = axes[a], u = axes[(a + 1) % 3], v = axes[(a + 2) % 3];
            foreach (var side in (ReadOnlySpan<float>)[1, -1])
            {
                // The edge to the next face, its shading rounded from one face into the other.
                foreach (var other in (ReadOnlySpan<float>)[1, -1])
                {
                    var start = axis * side + u * other;
                    var length = 2 * Vector3.Dot(flat, v);
                    var way = -side * other;
                    var width = bevel * MathF.Sqrt(2);
                    var first = build.Vertex(On(start + v * way, axis), axis * side, new Vector2(0, 0));
                    build.Vertex(On(start + v * way, u), u * other, new Vector2(width, 0));
                    build.Vertex(On(start - v * way, u), u * other, new Vector2(width, length));
                    build.Vertex(On(start - v * way, axis), axis * side, new Vector2(0, length));
                    build.Quad(first, first + 1, first + 2, first + 3);
                }
            }
        }
        foreach (var x in (ReadOnlySpan<float>)[1, -1])
            foreach (var y in (ReadOnlySpan<float>)[1, -1])
                foreach (var z in (ReadOnlySpan<float>)[1, -1])
                {
                    var signs = new Vector3(x, y, z);
                    var first = build.Vertex(On(signs, Vector3.UnitX), Vector3.UnitX * x, new Vector2(0, bevel));
                    build.Vertex(On(signs, Vector3.UnitY), Vector3.UnitY * y, new Vector2(bevel / 2, 0));
                    build.Vertex(On(signs, Vector3.UnitZ), Vector3.UnitZ * z, new Vector2(bevel, bevel));
                    if (x * y * z > 0)
                        build.Triangle(first, first + 1, first + 2);
                    else
                        build.Triangle(first, first + 2, first + 1);
                }
    }
}
