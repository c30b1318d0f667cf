namespace Velorn.Scenes.Level2;

/// <summary>An abyss, and a bridge that is a music box: three plates, three buttons, three phrases of the tune.</summary>
internal static class MusicBox
{
    private const float Half = 9, Top = 11, Bottom = -18, T = Wall.Thickness;
    private const float Near = 5, Gap = 18.6f, Length = Near + Gap + 4;

    public static Exit Build(SceneObject level, Exit from)
    {
        var room = level.Group("Music box", from.At, from.Yaw);
        Wall.Build(room, "South wall", new(-Half, -T / 2), new(Half, -T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(Half, -Bottom));
        Wall.Build(room, "North wall", new(-Half, Length + T / 2), new(Half, Length + T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(Half, -Bottom));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(room, "Side wall", new(side * (Half + T / 2), -T), new(side * (Half + T / 2), Length + T), Bottom, Top, Palette.Cliff);
        room.Block("Ceiling", new(-Half - T, Top, -T), new(Half + T, Top + T, Length + T), Palette.DarkCliff, 0);
        Exit.Frame(room);
        room.Checkpoint("Room2", new(-1, 0, 0.4f), new(1, 2, 1.4f));
        foreach (var (low, high, edge) in (ReadOnlySpan<(float, float, float)>)[(0, Near, Near), (Near + Gap, Length, Near + Gap)])
        {
            room.Block("Bank", new(-4, -0.5f, low), new(4, 0, high), Palette.PaleFloor, 0.03f);
            room.Detail("Edge", Shapes.Box(8, 0.06f, 0.03f), Palette.Amber, new(0, -0.1f, edge));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                Walkways.Railing(room, new(side * 3.9f, 0, low + 0.05f), new(side * 3.9f, 0, high - 0.05f));
                Walkways.Railing(room, new(side * 3.9f, 0, edge + (low > 0 ? 0.1f : -0.1f)), new(side * 1.2f, 0, edge + (low > 0 ? 0.1f : -0.1f)));
            }
        }
        TuneBridge.Build(room, new(0, 0, Near), new(0, 0, Near + Gap), new(2.6f, 0, 3.4f), 180, new(7.6f, 5, 2.2f));
        BuildDrum(room);
        BuildLight(room);
        Volumes.Abyss(room.Group("KillZones"), new(-Half, Bottom + 3, 0), new(Half, Bottom + 6, Length));
        // Whoever jumps after a lowered plate must not land on it: nothing leads up from there.
        Volumes.Abyss(room.Group("KillZones"), new(-1.4f, -4, Near + 0.3f), new(1.4f, -2.8f, Near + Gap - 0.3f));
        return Exit.Through(room, new(0, 0, Length));
    }

    /// <summary>The drum of the box turns below, as wide as the hall: pins of brass on a dark cylinder.</summary>
    private static void BuildDrum(SceneObject room)
    {
        const float Radius = 3.2f, Long = 2 * Half - 1;
        var build = new MeshBuilder();
        build.Add(Shapes.Cylinder(Radius, Long, 40), default, Angles.FromEuler(0, 0, 90)).NextPart();
        for (var i = 0; i < 90; i++)
        {
            var turn = Angles.FromEuler(TileNoise.Hash(i, 1) * 360, 0, 0);
            var across = (MathF.Floor(TileNoise.Hash(i, 2) * 20) / 19 - 0.5f) * (Long - 1);
            build.Add(Shapes.Box(0.14f, 0.3f, 0.14f), Vector3.Transform(new Vector3(across, Radius + 0.1f, 0), turn), turn);
        }
        var drum = room.Moving("Drum", build.Build("Drum", isMeasured: false), [Palette.Casing, Palette.Brass], new(0, -9.5f, Near + Gap / 2));
        drum.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Turn", loops: true)
            .Turn("", AnimationClip.Curves(Curve.Linear, (0, default), (96 * Workshop.Eighth, new(-360, 0, 0)))));
    }

    private static void BuildLight(SceneObject room)
    {
        Workshop.Embers(room, new(-Half, Bottom + 1, 0), new(Half, Bottom + 1, Length), 5, 24);
        foreach (var (z, yaw) in (ReadOnlySpan<(float, float)>)[(0, 0), (Length, 180)])
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Lamps.Sconce(room, new(side * 1.7f, 1.9f, z), yaw, 1.8f, 8);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Lamps.Pendant(room, new(side * 4.5f, 5, Near + Gap / 2), Top - 5, 0.7f, 2.2f, 11);
            // The comb that the pins pluck.
            for (var i = 0; i < 7; i++)
                room.Detail("Tooth", Shapes.BevelledBox(0.7f, 0.12f, 4 + i * 0.35f, 0.03f), Palette.WornBrass, new(side * (1.6f + i), -5.6f, Length - 2 - i * 0.17f));
        }
        room.Reflect(new(-Half, -4, 0), new(Half, Top, Length));
        room.Hum("Ambience/Well", new(0, -8, Length / 2), 36, 0.6f, 12);
    }
}
