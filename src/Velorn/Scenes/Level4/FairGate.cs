namespace Velorn.Scenes.Level4;

/// <summary>An arch of small lamps at a gap in the carousel's bars.</summary>
internal static class FairGate
{
    /// <param name="isGoal">It is bright enough to be visible from the other side.</param>
    public static void Build(SceneObject room, Vector3 at, float yaw, float half, bool isGoal)
    {
        var gate = room.Group("Gate", at, yaw);
        var bulbs = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            gate.Block("Post", new(side * half, 0, -0.07f), new(side * (half + 0.12f), Tent.Height, 0.07f), Memory.Panelling, 0.02f);
            for (var up = 0.3f; up < 2.6f; up += 0.32f)
                bulbs.Add(Shapes.Sphere(0.04f, 8), new(side * (half + 0.02f), up, -0.09f)).Add(Shapes.Sphere(0.04f, 8), new(side * (half + 0.02f), up, 0.09f));
        }
        for (var i = -3; i <= 3; i++)
            bulbs.Add(Shapes.Sphere(0.04f, 8), new(i * half * 0.3f, 2.72f, -0.09f)).Add(Shapes.Sphere(0.04f, 8), new(i * half * 0.3f, 2.72f, 0.09f));
        gate.Detail("Arch", Shapes.BevelledBox(2 * half + 0.2f, 0.3f, 0.12f, 0.03f), Memory.Panelling, new(0, 2.75f, 0));
        gate.Fine("Bulbs", bulbs.Build("Gate bulbs", isMeasured: false), [isGoal ? Palette.Amber : Palette.SoftAmber]);
        gate.Shine(new(0, 2.3f, 0), Palette.AmberLight, isGoal ? 5 : 1, isGoal ? 8 : 5, 0.5f);
        // Nobody can fly over the arch.
        gate.Barrier("Over the arch", new(-half, 2.6f, -0.05f), new(half, Tent.Height + 0.3f, 0.05f)).Layer = GameLayers.PlayerCollisionOnly;
        if (!isGoal)
            return;
        // Tubes of light on dark boards: a whole board of it would glare at whoever stands before it.
        var tubes = new MeshBuilder();
        var (outside, top) = (half + 0.215f, 2.88f);
        foreach (var face in (ReadOnlySpan<float>)[-0.16f, 0.16f])
        {
            for (var i = -1; i <= 1; i++)
            {
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    tubes.Add(Shapes.Cylinder(0.034f, 2.4f, 12), new(side * outside + i * 0.12f, 1.3f, face));
                tubes.Add(Shapes.Cylinder(0.034f, 2 * half + 0.7f, 12), new(0, top + i * 0.15f, face), Angles.FromEuler(0, 0, 90));
            }
        }
        gate.Fine("Tubes of light", tubes.Build("Tubes of light", isMeasured: false), [Palette.Amber]);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            gate.Detail("Pillar", Shapes.BevelledBox(0.4f, 2.6f, 0.3f, 0.03f), Carriage.Paint, new(side * outside, 1.3f, 0));
        gate.Detail("Lintel", Shapes.BevelledBox(2 * half + 0.83f, 0.56f, 0.3f, 0.03f), Carriage.Paint, new(0, top, 0));
    }
}
