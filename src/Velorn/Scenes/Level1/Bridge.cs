namespace Velorn.Scenes.Level1;

/// <summary>
/// A narrow bridge high over the well, and a round terrace close to the lodestar. From there another bridge unfolds to
/// the door in the east wall.
/// </summary>
internal static class Bridge
{
    private const float Height = 5.2f, Terrace = 3.8f;
    private static readonly Vector3 middle = new(0, Height, 73);

    /// <summary>The folded bridge to the next room, which extends later.</summary>
    public static BridgeController Build(SceneObject level)
    {
        var way = level.Group("Bridge");
        Doorway.Build(way, new(-14.3f, Height, 69.5f), 90, 0.6f);
        Doors.Automatic(way, new(-14.3f, Height, 69.5f), 90);
        // Its edges are sharp, like those of the other floors here: from above, a bevel would be a row of bright dashes.
        way.Block("Deck", new(-14, Height - 0.3f, 68.3f), new(1.2f, Height, 70.7f), Palette.PaleFloor, 0);
        Walkways.Railing(way, new(1.1f, Height, 69.46f), new(1.1f, Height, 68.4f), new(-14, Height, 68.4f));
        Walkways.Railing(way, new(-14, Height, 70.6f), new(-2.82f, Height, 70.6f));
        way.Solid("Terrace", Forms.Disc(Terrace, 0.4f, 48), [Palette.PaleFloor], middle + new Vector3(0, 0.01f, 0));
        // Over its edge, which would flicker as a dark seam where it lies on the bridge. It rises from the floor without a step, whose
        // shadow would be a dashed line.
        way.Detail("Rim", Forms.Turned("Rim", 48, new(Terrace - 0.05f, 0.01f), new(Terrace + 0.05f, 0.016f), new(Terrace + 0.05f, -0.146f), new(Terrace - 0.05f, -0.146f)), Palette.WornBrass, middle);
        way.Detail("Line", Forms.Ring(Terrace - 0.9f, Terrace - 0.86f, 0.02f), Palette.Amber, middle + new Vector3(0, 0.012f, 0));
        BuildRail(way);
        // From the door on, and as wide as the bridge, so it can't be missed. He comes back farther on.
        var checkpoint = way.Checkpoint("Room4", new(-13.6f, Height, 68.4f), new(-4.4f, Height + 2, 70.6f), 62);
        checkpoint.WakesAt(way, new Vector3(-4.9f, Height + 1, 69.5f));
        // Out here there are none to point at, and the terrace has a line of its own.
        checkpoint.onSave.Silences("Saws1", "Saws2");
        for (var x = -12f; x < 0; x += 3)
            Lamps.Marker(way, new(x, Height, 68.6f));
        foreach (var x in (ReadOnlySpan<float>)[-10.5f, -4.5f])
        {
            way.Fine("Rod", Shapes.Cylinder(0.05f, Well.Top - Height + 0.2f, 12), [Palette.WornBrass], new(x, (Well.Top + Height - 0.2f) / 2, 68.2f));
            way.Detail("Clamp", Shapes.BevelledBox(0.24f, 0.16f, 0.24f, 0.02f), Palette.Casing, new(x, Height - 0.15f, 68.22f));
        }
        return BuildWayOn(way);
    }

    private static BridgeController BuildWayOn(SceneObject way)
    {
        const float Edge = 4, Landing = 13.2f, Door = 14.45f;
        way.Block("Terrace edge", middle + new Vector3(2.6f, -0.4f, -1.3f), middle + new Vector3(Edge, 0, 1.3f), Palette.PaleFloor, 0);
        way.Block("Landing", new(Landing, Height - 0.9f, middle.Z - 1.5f), new(14, Height, middle.Z + 1.5f), Palette.PaleFloor, 0);
        way.Block("Hood", new(Landing, Height + 3.1f, middle.Z - 1.5f), new(14, Height + 3.6f, middle.Z + 1.5f), Palette.TealPaint, 0.04f);
        Lamps.Strip(way, new(13.6f, Height + 3.07f, middle.Z), 1.4f, 90, 0.6f, 5);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Walkways.Railing(way, new(14, Height, middle.Z + side * 1.4f), new(Landing, Height, middle.Z + side * 1.4f));
            Lamps.Sconce(way, new(14, Height + 1.8f, middle.Z + side * 1.9f), -90, 1.6f, 7);
        }
        // Without a door, so that the lodestar lights the next room.
        Doorway.Build(way, new(Door, Height, middle.Z), 90, 0.9f);
        var bridge = Bridges.Folding(way, middle + new Vector3(Edge, 0, 0), new(Landing, Height, middle.Z));
        way.LeftBehind().Add(bridge, nameof(BridgeController.Deploy));
        return bridge;
    }

    /// <summary>With openings for the bridges in the west and east.</summary>
    private static void BuildRail(SceneObject way)
    {
        // Degrees clockwise from the north. Both lead on to the folding bridge's posts.
        Walkways.Railing(way, [.. Arc(-130.4f, 70, 15), middle + new Vector3(3.84f, 0, 1.08f)]);
        Walkways.Railing(way, [middle + new Vector3(3.84f, 0, -1.08f), .. Arc(110, 162.7f, 4)]);

        static IEnumerable<Vector3> Arc(float from, float to, int pieces) => Enumerable.Range(0, pieces + 1).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(float.Lerp(from, to, i / (float)pieces) * Angles.ToRadians);
            return middle + new Vector3(sin, 0, cos) * (Terrace - 0.1f);
        });
    }
}
