namespace Velorn.Scenes.Level2;

/// <summary>
/// A core behind a destructible wall, and behind another one an optional room with models of
/// the chapter's rooms.
/// </summary>
internal static class ModelRoom
{
    private const float T = Wall.Thickness, Alcove = 4;

    /// <param name="at">Where the hall's wall ends, in whose axes it looks east.</param>
    /// <returns>The core behind the bricks.</returns>
    public static BlocScript Build(SceneObject hall, Vector3 at)
    {
        var alcove = Room.Build(hall, "Alcove", at, 90, new(5, 3.6f, Alcove), Workshop.Look with { Open = [Side.South] },
            Way.Hole(Side.North, 0, 0, 2.6f, 2.7f));
        Brickwork.Build(alcove, new(0, 0, -T / 2), new(3.4f, 3.3f), new(2, 2.3f), hole: new(0.1f, 1.5f));
        // Behind the missing brick, at the height of the eyes.
        const float Stand = 1.42f, Aside = 0.28f;
        alcove.Block("Pedestal", new(Aside - 0.25f, 0, 1.45f), new(Aside + 0.25f, Stand, 1.95f), Palette.Brass, 0.03f);
        var core = Cores.Core(alcove, new(Aside, Stand, 1.7f));
        // The falling bricks would knock it off.
        core.m_rigidbody!.IsKinematic = true;
        alcove.Shine(new(Aside, 2.6f, 1.4f), Palette.CyanLight, 1.5f, 5, 0.3f);
        // So that the core stands out before the wall.
        alcove.Shine(new(0.1f, 1.6f, Alcove - 0.9f), Palette.CyanLight, 2, 3, 0.3f);
        // In the core's light alone, bricks would be grey.
        alcove.Shine(new(-1.4f, 2.7f, 1.5f), Palette.AmberLight, 3, 6, 0.4f);
        Brickwork.Build(alcove, new(0, 0, Alcove + T / 2), new(2.6f, 2.7f), new(1.9f, 2.2f), hole: new(-0.4f, 1.2f));

        var room = Room.Build(alcove, "Model room", new(0, 0, Alcove + T), new(8, 3.8f, 7), Workshop.Look with { Walls = Palette.Bone, Open = [Side.South] });
        // One face from side to side, before the alcove's narrower end.
        Wall.Build(room, "South wall", new(-4 - T, 0.05f), new(4 + T, 0.05f), 0, 3.8f, Palette.Bone, 0.1f, new Opening(4 + T, 0, 2.6f, 2.7f));
        BuildModels(room);
        for (var i = 0; i < 8; i++)
        {
            var size = new Vector3(0.5f + i % 3 * 0.1f, 0.4f + i % 2 * 0.1f, 0.45f);
            Cardboard.Build(room, new(-3.3f + i % 4 * 0.75f, i / 4 * 0.52f, 6.1f - i / 4 * 0.05f), $"Level2_{i}", size, i * 7 - 20);
        }
        // Higher than the wainscot, in whose trim it would seem to stick.
        Recordings.Build(room, 6, new(2.7f, 1.4f, 5.6f));
        var screen = Screens.Monitor(room, new(1.2f, 1.9f, 7), 180, "ModelRoom", setup: made => made.bonusRoomID = 0);
        room.Trigger("Found", "Trigger", new(-3, 0, 1.5f), new(3, 2, 2.5f)).Add<TriggerScript>(found =>
            found.onEnter.Add(screen, nameof(ScreenController.SetGreenBG)));
        Lamps.Pendant(room, new(0, 2.7f, 3.4f), 1.1f, 0.6f, 1.5f, 8);
        return core;
    }

    /// <summary>Small models of the chapter's rooms, each in a tray.</summary>
    private static void BuildModels(SceneObject room)
    {
        var table = room.Group("Models", new(0, 0.9f, 3.4f));
        room.Block("Table", new(-2.6f, 0.8f, 2.7f), new(2.6f, 0.9f, 4.1f), Palette.WornBrass, 0.02f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Block("Table leg", new(side * 2.3f - 0.1f, 0, 3), new(side * 2.3f + 0.1f, 0.8f, 3.8f), Palette.Casing);
        Action<SceneObject>[] models = [Window, Belts, Presses, Carriage, Bridge, Shaft];
        foreach (var (i, build) in models.Index())
        {
            var model = table.Group($"Model {i + 1}", new(-2.1f + i * 0.84f, 0, 0));
            model.Detail("Tray", Shapes.BevelledBox(0.7f, 0.03f, 1, 0.01f), Palette.DarkTeal, new(0, 0.015f, 0));
            model.Detail("Back", Shapes.Box(0.02f, 0.3f, 1), Palette.Teal, new(-0.34f, 0.16f, 0));
            model.Detail("End", Shapes.Box(0.7f, 0.3f, 0.02f), Palette.Teal, new(0, 0.16f, 0.49f));
            build(model);
        }

        static void Bar(SceneObject model, Vector3 at, Vector3 size, Material material) => model.Detail("Piece", Shapes.Box(size), material, at);

        static void Window(SceneObject model)
        {
            for (var i = -1; i <= 1; i++)
                Bar(model, new(i * 0.12f, 0.17f, 0.47f), new(0.05f, 0.16f, 0.02f), Palette.Amber);
            Bar(model, new(0, 0.06f, 0.2f), new(0.3f, 0.02f, 0.3f), Palette.Brass);
        }

        static void Belts(SceneObject model)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Bar(model, new(side * 0.14f, 0.045f, -0.05f), new(0.14f, 0.03f, 0.6f), Palette.Deck);
            Bar(model, new(0.14f, 0.09f, -0.2f), new(0.06f, 0.06f, 0.06f), Palette.Cyan);
        }

        static void Presses(SceneObject model)
        {
            for (var i = 0; i < 3; i++)
                Bar(model, new(0, 0.1f + i * 0.05f, -0.25f + i * 0.25f), new(0.5f, 0.1f, 0.1f), Palette.Plates);
        }

        static void Carriage(SceneObject model)
        {
            Bar(model, new(0, 0.12f, 0), new(0.2f, 0.015f, 0.2f), Palette.WornBrass);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Bar(model, new(side * 0.09f, 0.25f, 0), new(0.008f, 0.26f, 0.008f), Palette.WornBrass);
        }

        static void Bridge(SceneObject model)
        {
            ReadOnlySpan<int> tune = [0, 2, 4, 3, 1];
            for (var i = 0; i < 2 * tune.Length; i++)
                Bar(model, new(0, 0.1f + tune[i % tune.Length] * 0.025f, -0.3f + i * 0.067f), new(0.12f, 0.012f, 0.055f), Palette.Amber);
        }

        static void Shaft(SceneObject model)
        {
            Bar(model, new(0, 0.4f, 0), new(0.3f, 0.02f, 0.3f), Palette.CoolLamp);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Bar(model, new(side * 0.15f, 0.2f, 0), new(0.02f, 0.4f, 0.3f), Palette.Bone);
        }
    }
}
