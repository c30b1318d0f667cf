namespace Velorn.Scenes.Level1;

/// <summary>
/// The shaft behind the cabinet's window, with two switches that can only be shot. The second
/// one is enabled by the first.
/// </summary>
internal static class CabinetShaft
{
    private const float Across = 8, Along = 12, Bottom = -14, Top = 8, T = Wall.Thickness;

    /// <returns>The two switches.</returns>
    public static (InterrupteurController Lesson, InterrupteurController Test) Build(SceneObject room, Vector3 at, PorteScript first, PorteScript second)
    {
        var shaft = room.Group("Shaft", at);
        Vector2 near = new(T / 2, -Along / 2), far = new(Across + T / 2, Along / 2);
        Wall.Build(shaft, "Far wall", new(far.X, near.Y), far, Bottom, Top, Palette.Cliff).Finely(3);
        foreach (var z in (ReadOnlySpan<float>)[near.Y - T / 2, far.Y + T / 2])
            Wall.Build(shaft, "End wall", new(near.X - T / 2, z), new(far.X + T / 2, z), Bottom, Top, Palette.Cliff);
        Wall.Build(shaft, "Near wall below", near, new(near.X, far.Y), Bottom, -T, Palette.Cliff);
        Wall.Build(shaft, "Near wall above", near, new(near.X, far.Y), 5, Top, Palette.Cliff);
        shaft.Block("Ground", new(0, Bottom, near.Y), new(far.X, Bottom + 0.1f, far.Y), Palette.DarkTeal, 0);

        // Day falls in from above, along the far wall.
        shaft.Detail("Ceiling", Shapes.Plane(Across, Along), Palette.DarkTeal, new(Across / 2, Top, 0), new(180, 0, 0));
        shaft.Detail("Sky", Shapes.Box(1.6f, 0.04f, Along), Palette.Daylight, new(Across - 0.8f, Top - 0.03f, 0));
        foreach (var z in (ReadOnlySpan<float>)[-3.6f, 0, 3.6f])
            shaft.Beam(new(Across - 0.9f, Top - 0.1f, z), new(Across - 0.4f, 0, z), Palette.SkyLight, 5, 19, 60, 0.7f);
        var rib = Forms.Rib(0.5f, Top - Bottom, 0.6f, 0.5f);
        foreach (var z in (ReadOnlySpan<float>)[-4.6f, 4.6f])
            shaft.Detail("Rib", rib, Palette.Cliff, new(Across, Bottom, z), new(0, 90, 0));
        foreach (var y in (ReadOnlySpan<float>)[-2.4f, 4.4f])
            Pipes.Run(shaft, 0.12f, Palette.WornBrass, new(Across - 0.3f, y, near.Y), new(Across - 0.3f, y, far.Y));
        shaft.Reflect(new(0, Bottom, near.Y), new(Across, Top, far.Y));

        var lesson = Switches.Target(shaft, new(Across, 1.7f, -1.3f), -90, first.Object);
        var test = Switches.Target(shaft, new(Across, 1.7f, 1.9f), -90, second.Object);
        lesson.usableOnce = test.usableOnce = true;
        // Disabled until the first one was hit.
        (test.canBeUsed, test.offColor) = (false, InterrupteurController.ColorType.BLACK);
        lesson.m_onActivate.Listen(() => test.offColor = InterrupteurController.ColorType.CYAN);
        lesson.toggleCanBeUsed = [test.Object];
        lesson.m_onActivate.ToPlayer(player => player.lessons.EndShooting());
        return (lesson, test);
    }
}
