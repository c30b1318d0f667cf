using static Velorn.Game.Devices.SequenceSwitchController.SwitchType;

namespace Velorn.Scenes.Level3;

/// <summary>
/// The organ puzzle: five pipes in a court. The order is shown by the heights of eight masts, which are only visible when
/// flying above the walls.
/// </summary>
internal static class Organ
{
    private const float Half = 6, Long = 12, High = 4, T = Wall.Thickness, Balcony = 4.6f;

    /// <summary>How far into the court the pipes stand.</summary>
    private const float Row = 7;

    /// <summary>How much higher each note is than the one below it, on the pipes and on the masts.</summary>
    private const float Step = 0.42f, MastStep = 2.2f;

    /// <summary>The lowest mast, high enough for its flag to clear the way.</summary>
    private const float Lowest = 5.8f;

    /// <summary>Far enough away to be hidden by the wall from the ground, but for the tips of the highest.</summary>
    private const float MastsAt = 42;

    private static readonly SequenceSwitchController.SwitchType[] scale = [BLUE, WHITE, GREEN, CYAN, YELLOW];

    /// <summary>Semitones above the lowest note.</summary>
    private static readonly int[] tones = [0, 2, 3, 5, 7];

    /// <summary>The notes of the masts from left to right, as steps of the scale.</summary>
    private static readonly int[] skyline = [1, 2, 3, 1, 4, 3, 2, 0];

    /// <summary>Of the wall that the sun grazes: the roof and the pipes throw long shadows on it.</summary>
    private static readonly Material grazed = Grazed();

    private static readonly Material haze = new("Haze") { Shading = Shading.Decal, Colour = Palette.Hex("D9E6E6").WithAlpha(0.94f), IsTwoSided = true };

    /// <param name="door">How far to the right the entrance is.</param>
    /// <param name="lighthouse">Where the bridge of light ends.</param>
    /// <returns>The bridge of light.</returns>
    public static BridgeController Build(SceneObject level, Vector3 at, float door, Vector3 lighthouse)
    {
        var room = level.Group("Organ", at);
        Skyline.House(room, "Court", new(0, 0, (Long + T + Balcony) / 2), new(2 * (Half + T), Long + T + Balcony));
        Wall.Build(room, "North wall", new(-Half, Long + T / 2), new(Half, Long + T / 2), 0, High, Skyline.Chalk, T, Doorway.Opening(Half));
        Wall.Build(room, "West wall", new(-Half - T / 2, 0), new(-Half - T / 2, Long + T), 0, High, Skyline.Chalk);
        Wall.Build(room, "East wall", new(Half + T / 2, 0), new(Half + T / 2, Long + T), 0, High, grazed, T, Doorway.Opening(TerminalHut.Door));
        foreach (var (from, to) in (ReadOnlySpan<(Vector2, Vector2)>)[(new(-Half, 0), new(-Half, Long)), (new(-Half, Long), new(-0.95f, Long)), (new(0.95f, Long), new(Half, Long)),
            (new(Half, Long), new(Half, TerminalHut.Door + 1)), (new(Half, TerminalHut.Door - 1), new(Half, 0))])
            Wall.Skirt(room, from, to);
        foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[(new(-Half - 0.4f, High, 0), new(-Half + 0.1f, High + 0.12f, Long)), (new(Half - 0.1f, High, 0), new(Half + 0.4f, High + 0.12f, Long)),
            (new(-Half - 0.4f, High, Long - 0.1f), new(Half + 0.4f, High + 0.12f, Long + 0.4f))])
            room.Block("Coping", from, to, Palette.Bone, 0.03f);
        Doorway.Build(room, new(0, 0, Long + T / 2));
        var gate = Doors.Sliding(room, new(0, 0, Long + T / 2));
        // Also for whoever should come over a wall.
        var entrance = room.Checkpoint("Organ", new(-Half, 0, 0.1f), new(Half, High + 8, Long));
        entrance.WakesAt(room, new(door, 1.25f, 1.1f));

        var from2 = new Vector3(0, 0, Long + T + Balcony);
        var road = Bridges.Light(room, from2, lighthouse - at, 7, 3);
        // Without it the masts show through, as if they were stuck into the road.
        var length = Vector3.Distance(from2, lighthouse - at);
        road.Object.FindChild("Light")!.Fine("Haze", Shapes.Box(3, 0.01f, length), [haze], new(0, -0.04f, length / 2));
        var console = BuildPipes(room, gate, road);
        BuildSkyline(room);
        var hut = TerminalHut.Build(room, new(Half + T, 0, TerminalHut.Door));
        room.Trigger("Way in", "Trigger", new(-Half, 0, 2.4f), new(Half, 12, 2.9f)).Add<TriggerScript>().onEnter.Add(hut, nameof(KeptTerminal.Keep));
        entrance.onSpawn.Add(hut, nameof(KeptTerminal.Restore));
        room.HelpPage(Roofs.Help + "organ", new(door - 1, 0, 0.4f), new(door + 1, 2.5f, 2.2f));
        room.Hum("Ambience/Wind", new(0, 5, Long), 50, 0.5f, 16);
        Natural.Potted(room, new(-5.3f, 0, 0.7f), 1.4f, 3);
        Natural.Potted(room, new(-5.3f, 0, 11.2f), 1.1f, 5);
        Rooftops.Chair(room, new(-4.6f, 0, 2.6f), 40);
        Healing.Font(room, new(-4.9f, 0, 8.8f));
        room.Hint("Organ1", new(door - 1, 0, 0.4f), new(door + 1, 2.5f, 2.2f), console.onSequenceComplete);
        // Not on the way to the hut, whose terminal has five keys too.
        var greeting = room.Says(new(-Half, 0, 1.6f), new(2.4f, 3, Row - 0.6f), "Organ1");
        // Whoever plays from elsewhere hears it first, and not after what she says to mistakes.
        foreach (var step in (ReadOnlySpan<EventList>)[console.onStepSuccess, console.onStepMistake])
            step.Add(greeting, nameof(DialogController.Activate));
        // To somebody who has only looked at it.
        Searching.Build(room, new(-Half, 0, 0), new(Half, 12, Long), "OrganHands1", () => 0, console.onStepSuccess, console.onStepMistake);
        SpeakOfTheView(room, console);
        // For those who prefer to play it from afar. Not on the way to the pipes: the notice would hide the lamps over the gate.
        foreach (var place in (ReadOnlySpan<Vector3>)[new(-4.2f, 0, 4.8f), new(4.9f, 0, 7.2f)])
            Tasers.Clip(room, place).saysFull = false;
        var answer = room.Group("Answer").Add<DialogController>(words => (words.dialogToActivate, words.oncePerVisit) = (["OrganPlayed1", "OrganPlayed2"], true));
        console.onSequenceComplete.Add(answer, nameof(DialogController.Activate));

        room.LeftBehind().Add(gate, nameof(PorteScript.Open)).Add(road, nameof(BridgeController.Deploy));
        room.LeftBehind().Add(console, nameof(SequenceSwitchController.CompleteInstant)).Add(hut, nameof(KeptTerminal.Restore));
        room.LeftBehind().Silences("Organ1");
        var played = room.CheckpointOnce(console.onSequenceComplete, "Organ2", new(-Half, 0, 0.3f), new(Half, 12, Long));
        // The pipes are behind him then, and the open gate before him.
        played.WakesAt(room, new Vector3(0, 1, Long - 2.6f));
        return road;
    }

    private static Material Grazed()
    {
        var chalk = Skyline.Chalk.Copy();
        chalk.HasFineShadows = true;
        return chalk;
    }

    /// <summary>To somebody who guesses, and has not looked over the wall yet.</summary>
    private static void SpeakOfTheView(SceneObject room, SequenceSwitchController console)
    {
        const int Guesses = 3;
        var mistakes = 0;
        room.Trigger("Over the walls", "Trigger", new(-Half, High, 0), new(Half, High + 8, Long)).Add<TriggerScript>().onEnter.Silences("OrganView1");
        console.onSequenceComplete.Silences("OrganView1");
        var words = room.Group("Says OrganView1").Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = (["OrganView1"], true));
        console.onStepMistake.Listen(() =>
        {
            if (++mistakes >= Guesses)
                words.Activate();
        });
    }

    private static SequenceSwitchController BuildPipes(SceneObject room, PorteScript gate, BridgeController road)
    {
        // Over the gate that it opens, where the pipes don't hide it.
        var console = Sequences.Console(room, new(0, 3.3f, Long - 0.06f), 180, [.. skyline.Select(note => scale[note])], gate.Object, road.Object);
        console.Object.LocalScale = new(1.4f);
        // The pipes answer instead. If the lamps went dark for an instant, one might think that the last note was wrong.
        console.lampsBlink = false;
        const float Front = Row - 0.42f, Small = 0.42f;
        // Whoever stands before them reaches all five, and not four of them; nobody plays from across the court, but with the taser.
        const float Hand = 7, PlaysFrom = 3.4f;
        var pipes = new InterrupteurController[scale.Length];
        int[] places = [2, 0, 4, 1, 3];
        for (var note = 0; note < scale.Length; note++)
        {
            var (x, step) = (places[note] * 1.1f - 2.2f, 0.16f + note * Step);
            var at = new Vector3(x, 0, Row);
            room.Block("Step", at + new Vector3(-0.42f, 0, -0.42f), at + new Vector3(0.42f, step, 0.42f), Palette.Bone, 0.03f);
            pipes[note] = console.Pipe(room, new(x, step, Front + 0.17f), 180, scale[note], tones[note], Palette.WornBrass);
            (pipes[note].reach, pipes[note].laserOnly) = (Hand, true);
            // The same heights as the masts over the clouds.
            Rigging.Mast(room, at + new Vector3(0, step, 0.25f), 3.4f + 2.2f / Small, wind: 90).LocalScale = new(Small);
        }
        var before = room.Trigger("Before the pipes", "Trigger", new(-Half, 0, Front - PlaysFrom), new(Half, 12, Row)).Add<TriggerScript>(place => place.keepActivated = true);
        before.onEnter.Listen(() => Offer(true));
        before.onExit.Listen(() => Offer(false));
        // Beside the lowest pipe there is room to look through to the gate, but none to pass.
        const float ChestHigh = 1.16f;
        room.Block("Wind chest", new(-2.2f, 0, Row - 0.06f), new(2.2f, ChestHigh, Row + 0.08f), Palette.Casing, 0.02f);
        room.Fine("Chest rail", Shapes.BevelledBox(4.4f, 0.06f, 0.2f, 0.015f), [Palette.WornBrass], new(0, ChestHigh + 0.02f, Row + 0.01f));
        // Nobody gets caught between two steps: the pipes stand in one smooth front, and so do the masts behind them. One looks through it
        // from pipe to pipe.
        foreach (var from in (ReadOnlySpan<float>)[Front + 0.02f, Row + 0.22f])
            room.Barrier("Front", new(-2.62f, 0, from), new(2.62f, 3.3f, from + 0.18f)).Layer = Layers.IgnoreRaycast;
        return console;

        void Offer(bool isNear)
        {
            foreach (var pipe in pipes)
            {
                pipe.laserOnly = !isNear;
                if (!isNear && pipe.activationIcon)
                    pipe.RemoveActivationIcon();
            }
        }
    }

    private static void BuildSkyline(SceneObject room)
    {
        const float Apart = 4.4f;
        // Their feet stand as deep below the clouds as the houses do.
        var depth = room.Position.Y - Skyline.Foot;
        for (var i = 0; i < skyline.Length; i++)
            Rigging.Mast(room, new((i - (skyline.Length - 1) / 2f) * Apart, -depth, MastsAt), depth + Lowest + skyline[i] * MastStep, wind: 90);
        // They draw the eye over the wall.
        Birds.Circling(room, new(2, Lowest + 9.5f, MastsAt - 6), 9, 14, 0);
        Birds.Circling(room, new(4, Lowest + 11, MastsAt - 4), 7, 11, 0.45f);
    }
}
