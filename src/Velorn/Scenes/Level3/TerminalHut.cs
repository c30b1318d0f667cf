namespace Velorn.Scenes.Level3;

/// <summary>An optional hut with a terminal, which requires the beginning of the tune.</summary>
internal static class TerminalHut
{
    /// <summary>The position of its door along the court's wall.</summary>
    public const float Door = 4.4f;

    /// <param name="at">The middle of its threshold. It lies to the east.</param>
    /// <returns>What opens it again for whoever has opened it once.</returns>
    public static KeptTerminal Build(SceneObject court, Vector3 at)
    {
        const float T = Wall.Thickness, Width = 5, Deep = 5;
        var look = new RoomLook { Walls = Palette.Bone, Floor = Natural.Planks, Ceiling = Natural.DarkWood, Open = [Side.South] };
        var hut = Room.Build(court, "Hut", at, 90, new(Width, 2.9f, Deep), look, Way.Hole(Side.North, 0, 1, 2.2f, 1.2f));
        Skyline.House(court, "Hut's ground", at + new Vector3(Deep / 2 + 0.45f, -T, 0), new(Deep + 0.9f, Width + 1.2f));
        Doorway.Build(court, at - new Vector3(T / 2, 0, 0), 90, isLit: false);
        var door = Doors.Sliding(court, at - new Vector3(T / 2, 0, 0), 90);
        var terminal = Terminals.Build(court, at + new Vector3(-1.1f, 0, -1.9f), -90, isWhole: false, door.Object);
        // It has five keys like the organ, whose task it does not help with.
        terminal.attachedSwitch!.Get<InterrupteurController>()!.prompt = "OpenHut";
        Signs.RoomName(court, at + new Vector3(-T, 1.7f, 1.75f), -90, "ListeningPost");

        // Before the court's wall, whose upper edge is bright from the sun outside.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            hut.Block("Lining", new(side * 0.98f, 0, -0.02f), new(side * Width / 2, 2.9f, 0.05f), Palette.Bone, 0);
        hut.Block("Beam", new(-Width / 2, 2.64f, -0.02f), new(Width / 2, 2.92f, 0.14f), Natural.DarkWood, 0.02f);
        // Frosted: what the organ plays is not to be seen from here.
        hut.Block("Window pane", new(-1.1f, 1, Deep + 0.1f), new(1.1f, 2.2f, Deep + 0.16f), FrostedGlass.Make(new(2.2f, 1.2f), 1.5f), 0);
        foreach (var x in (ReadOnlySpan<float>)[-0.37f, 0.37f])
            hut.Detail("Bar", Shapes.BevelledBox(0.05f, 1.2f, 0.06f, 0.01f), Natural.DarkWood, new(x, 1.6f, Deep + 0.08f));
        // The wall's edge has lamplight and daylight on it at once, which shows as pale slivers around the pane.
        foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(Deep - 0.02f, Deep + 0.1f), (Deep + 0.16f, Deep + T + 0.02f)])
        {
            var frame = new MeshBuilder();
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                frame.Box(new(side * 1.08f, 0, 0), new(0.06f, 1.22f, to - from)).Box(new(0, side * 0.58f, 0), new(2.1f, 0.06f, to - from));
            hut.Fine("Window frame", frame.Build("Window frame", isMeasured: false), [Natural.DarkWood], new(0, 1.6f, (from + to) / 2));
        }
        hut.Block("Bunk", new(-Width / 2, 0, 2.6f), new(-Width / 2 + 1, 0.5f, 4.8f), Natural.Wood, 0.03f);
        hut.Detail("Blanket", Shapes.BevelledBox(0.96f, 0.1f, 1.7f, 0.04f), Palette.Blanket, new(-Width / 2 + 0.5f, 0.54f, 3.4f));
        hut.Block("Table", new(0.2f, 0.7f, Deep - 0.7f), new(1.9f, 0.76f, Deep - 0.05f), Natural.Wood, 0.015f);
        Natural.Potted(hut, new(0.5f, 0.76f, Deep - 0.35f), 0.7f, 4);
        Recordings.Build(hut, 9, new(1.4f, 1.1f, Deep - 0.5f));
        Lamps.Pendant(hut, new(0, 2.1f, 2.4f), 0.8f, 0.35f, 1.6f, 6);
        var screen = Screens.Monitor(hut, new(Width / 2, 1.7f, 2.4f), -90, "ListeningPost", setup: made => made.bonusRoomID = 0);
        hut.Trigger("Found", "Trigger", new(-2, 0, 0.8f), new(2, 2, 2)).Add<TriggerScript>(found => found.onEnter.Add(screen, nameof(ScreenController.SetGreenBG)));
        var kept = hut.Add<KeptTerminal>(made => made.terminal = terminal);
        terminal.onHacked.Add(kept, nameof(KeptTerminal.Keep));
        return kept;
    }
}
