namespace Velorn.Scenes.Level4;

/// <summary>
/// The horses' lane, a ring between bars around the lift in the tent's middle. One comes in by the gate in the south, runs with the
/// horses, and leaves it by the wide gate in the north. Angles and panels are counted clockwise from the north.
/// </summary>
internal static class Carousel
{
    /// <summary>The ring has as many panels as the tent, each this angle wide.</summary>
    public const int Sides = 24;
    public const float Step = 360f / Sides;

    /// <summary>How far from the middle the horses run, half the width of their lane, and how far away its outer and its inner bars stand.</summary>
    public const float Lane = 6, LaneHalf = 0.62f, Outer = Lane + LaneHalf, Inner = Lane - LaneHalf;

    /// <summary>
    /// The outer gate stands a step before the lane. Whoever stops right behind it to look round is safe there, up to the line on the
    /// floor: no horse reaches beyond it.
    /// </summary>
    public const float Gate = 7.8f, SafeFrom = 6.9f;

    /// <summary>
    /// The bay's first panel, the one after its last, and the distances of its back and its front from the middle. The red sand
    /// reaches into it: who has stopped a step too early is not hit either.
    /// </summary>
    public const int BayFrom = 11, BayTo = 15;
    public const float BayBack = 3.1f, BayFront = 4.85f;

    public static void Build(SceneObject room)
    {
        BuildFences(room);
        BuildTrack(room);
    }

    /// <summary>
    /// Bars up to the roof on both sides of the lane, with a gap in the south of the outer ones and in the north of the inner ones.
    /// Opposite the entrance, the inner ones leave room for a bay in which nobody is hit.
    /// </summary>
    private static void BuildFences(SceneObject room)
    {
        // The inner ones stand further apart, so that the middle is well seen.
        const float Near = 0.33f, Far = 0.62f, Hem = 2.62f;
        var bars = new MeshBuilder();
        MeshBuilder[] canopy = [new(), new()];
        var panels = 0;
        for (var i = 0; i < Sides; i++)
        {
            if (i != Sides / 2)
            {
                var bend = AddBars(Post(Outer, i), Post(Outer, i + 1), Near);
                // Beside the gate it would send him out against its post.
                if (i is not (Sides / 2 - 1 or Sides / 2 + 1))
                    bend.Add<Handrail>();
            }
            // Two in each of the bay's short panels: a single one would stand right before the eyes.
            if (i is >= BayFrom and < BayTo)
                AddBars(Post(BayBack, i), Post(BayBack, i + 1), BayBack * Step * Angles.ToRadians / 2);
            else if (i is not (0 or 1 or Sides - 1))
                AddBars(Post(Inner, i), Post(Inner, i + 1), Far);
        }
        foreach (var end in (ReadOnlySpan<int>)[BayFrom, BayTo])
            AddBars(Post(BayBack, end), Post(Inner, end), Far);
        var half = Outer * MathF.Tan(Step / 2 * Angles.ToRadians);
        FairGate.Build(room, new(0, 0, Fair.Middle - Gate), 180, half, isGoal: false);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            AddBars(new(side * half, 0, -Gate), new(side * half, 0, -Outer), Near);
        room.Fine("Safe floor", Shapes.Plane(2 * half, Gate - SafeFrom), [Carpet], new(0, 0.012f, Fair.Middle - (Gate + SafeFrom) / 2));
        // Wide, so that a runner does not pass it.
        FairGate.Build(room, new(0, 0, Fair.Middle + Post(Inner, 2).Z), 0, Post(Inner, 2).X, isGoal: true);
        room.Detail("Bars", bars.Build("Bars of the lane", isMeasured: false), Palette.WornBrass, new(0, 0, Fair.Middle)).Get<MeshRenderer>()!.IsFixed = false;
        foreach (var (cloth, colour) in canopy.Zip([Tent.Canvas(isLight: true), Tent.Canvas(isLight: false)]))
            room.Detail("Canopy", cloth.Build("Canopy of the lane", isMeasured: false), colour, new(0, 0, Fair.Middle)).Get<MeshRenderer>()!.IsFixed = false;

        SceneObject AddBars(Vector3 from, Vector3 to, float apart)
        {
            var (middle, way) = ((from + to) / 2, to - from);
            var (length, yaw) = (way.Length(), MathF.Atan2(-way.Z, way.X) * Angles.ToDegrees);
            var turn = Angles.FromEuler(0, yaw, 0);
            var count = (int)MathF.Round(length / apart);
            for (var bar = 0; bar < count; bar++)
                bars.Add(Shapes.Cylinder(0.022f, Tent.Height + 0.1f, 8), from + way * ((bar + 0.5f) / count) + new Vector3(0, Tent.Height / 2, 0), turn);
            foreach (var up in (ReadOnlySpan<float>)[0.14f, 1.1f, 2.6f])
                bars.Add(Shapes.Box(length + 0.02f, 0.05f, 0.05f), middle + new Vector3(0, up, 0), turn);
            // Cloth up to the roof shows that nobody can fly over.
            canopy[panels++ % 2].Add(Shapes.Box(length + 0.02f, Tent.Height - Hem + 0.08f, 0.03f), middle + new Vector3(0, (Tent.Height + Hem + 0.08f) / 2, 0), turn);
            var hold = room.Barrier("Bars hold", new(-length / 2, 0, -0.05f), new(length / 2, Tent.Height + 0.3f, 0.05f));
            // The player can't pass, but can shoot and look through.
            hold.Layer = GameLayers.PlayerCollisionOnly;
            hold.LocalPosition = new Vector3(0, Tent.Height / 2 + 0.15f, Fair.Middle) + middle;
            hold.LocalAngles = new(0, yaw, 0);
            return hold;
        }
    }

    /// <summary>The ground where the horses run is red, so that nobody stands there unawares.</summary>
    private static void BuildTrack(SceneObject room)
    {
        var boards = new MeshBuilder();
        for (var i = 0; i < Sides; i++)
            AddPanel(boards, i, i is >= BayFrom and < BayTo ? BayFront : Inner, i == Sides / 2 ? SafeFrom : Outer);
        room.Detail("Track", boards.Build("Track", isMeasured: false), track, new(0, 0.006f, Fair.Middle)).Get<MeshRenderer>()!.IsFixed = false;
    }

    /// <summary>The floor between two distances from the middle.</summary>
    public static void AddPanel(MeshBuilder boards, int number, float near, float far)
    {
        var corner = Post(far, number);
        var first = boards.Vertex(corner, Vector3.UnitY, new(corner.X, corner.Z));
        foreach (var next in (ReadOnlySpan<Vector3>)[Post(near, number), Post(near, number + 1), Post(far, number + 1)])
            boards.Vertex(next, Vector3.UnitY, new(next.X, next.Z));
        boards.Quad(first, first + 3, first + 2, first + 1);
    }

    /// <summary>A corner of the ring of panels, from the carousel's middle.</summary>
    public static Vector3 Post(float radius, int number)
    {
        var (sin, cos) = MathF.SinCos((number - 0.5f) * Step * Angles.ToRadians);
        return new Vector3(sin, 0, cos) * (radius / MathF.Cos(Step / 2 * Angles.ToRadians));
    }

    /// <summary>A place on the floor, by its angle and its distance from the middle.</summary>
    public static Vector3 At(float angle, float radius) => Around(angle, radius) + new Vector3(0, 0, Fair.Middle);

    /// <summary>The same, from the carousel's middle.</summary>
    public static Vector3 Around(float angle, float radius)
    {
        var (sin, cos) = MathF.SinCos(angle * Angles.ToRadians);
        return new(sin * radius, 0, cos * radius);
    }

    /// <summary>On the floor wherever no horse comes.</summary>
    public static readonly Material Carpet = Surfaces.Plaster.Dress(new Material("Carpet") { Colour = Palette.Hex("4A4048"), Smoothness = 0.08f }, 1.2f);

    private static readonly Material track = Surfaces.Concrete.Dress(new Material("Red sand") { Colour = Palette.Hex("8A2E22"), Smoothness = 0.1f }, 2);
}
