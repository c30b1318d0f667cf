/*
 * Builds a tall shaft between two doors, with a bank at each end and a gap of 18.6 between them,
 * which the player crosses on a bridge won by a tune puzzle. Build puts up the shell and then the
 * bridge, drum, disc and light, in room coordinates where the banks' tops are at y 0 and the
 * entrance is at z 0. The puzzle comes from TuneBridge, and its onLowered event drives the later
 * checkpoint and the gate. Drum and disc are scenery that runs on looping clips and takes nothing
 * from the puzzle.
 */
namespace Velorn.Scenes.Level2;

/// <summary>The room of the tune bridge: see <see cref="TuneBridge"/>.</summary>
internal static class MusicBox
{
    private const float Half = 9, Top = 11, Bottom = -18, T = Wall.Thickness;
    /// <summary>
    /// The last 4 is the far bank: 5 + 18.6 + 4 = 27.6, so that bank begins at 23.6.
    /// </summary>
    private const float Near = 5, Gap = 18.6f, Length = Near + Gap + 4;

    /// <summary>How many notes go once around the disc, and how many teeth the comb has on each side, so far apart.</summary>
    private const int Notes = 48, Teeth = 12;
    /// <summary>
    /// Spacing shared by the drum's pins and the comb's teeth, so that they line up. With 12 teeth
    /// the outermost centre is at 1.7 + 0.35 + 11 * 0.56 = 8.21, which has to stay within the
    /// drum's end at 8.7.
    /// </summary>
    private const float Tooth = 0.56f;

    public static Exit Build(SceneObject level, Exit from)
    {
        var room = level.Group("Music box", from.At, from.Yaw);
        // The opening is measured along the wall and up from its foot: 9 from the corner is x 0,
        // and 18 above Bottom is the height of the banks.
        Wall.Build(room, "South wall", new(-Half, -T / 2), new(Half, -T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(Half, -Bottom));
        Wall.Build(room, "North wall", new(-Half, Length + T / 2), new(Half, Length + T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(Half, -Bottom));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(room, "Side wall", new(side * (Half + T / 2), -T), new(side * (Half + T / 2), Length + T), Bottom, Top, Palette.Cliff);
        room.Block("Ceiling", new(-Half - T, Top, -T), new(Half + T, Top + T, Length + T), Palette.DarkCliff, 0);
        Exit.Frame(room);
        Exit.Checkpoint(room, "Room2");
        foreach (var (low, high, edge) in (ReadOnlySpan<(float, float, float)>)[(0, Near, Near), (Near + Gap, Length, Near + Gap)])
        {
            room.Block("Bank", new(-4, -0.5f, low), new(4, 0, high), Palette.PaleFloor, 0.03f);
            room.Detail("Edge", Shapes.Box(8, 0.06f, 0.03f), Palette.Amber, new(0, -0.1f, edge));
            // The banks mirror each other, so the signs swap: the railing runs from 0.05 to 4.9 on
            // the near bank and from 27.55 to 23.7 on the far one.
            var (wall, front) = low > 0 ? (high - 0.05f, edge + 0.1f) : (low + 0.05f, edge - 0.1f);
            // Both sides turn inwards and stop 1.2 from the middle. That leaves 2.4 for the
            // bridge, the width that the gate in CloseRailing fills on the near bank.
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Walkways.Railing(room, new(side * 3.9f, 0, wall), new(side * 3.9f, 0, front), new(side * 1.2f, 0, front));
        }
        BuildBridge(room);
        BuildDrum(room);
        BuildDisc(room);
        BuildLight(room);
        // Lies at y -15 to -12, above the embers at -17, so a fall ends before it reaches them.
        Volumes.Abyss(room.Group("KillZones"), new(-Half, Bottom + 3, 0), new(Half, Bottom + 6, Length));
        // Players who fall onto the drum die, because there is no way up.
        Volumes.Abyss(room.Group("KillZones"), new(-Half, -4, Near + 0.3f), new(Half, -2.8f, Near + Gap - 0.3f));
        return Exit.Through(room, new(0, 0, Length));
    }

    private static void BuildBridge(SceneObject room)
    {
        var (game, plates) = TuneBridge.Build(room, new(0, 0, Near), new(0, 0, Near + Gap), new(2.6f, 0, 3.4f), 180, 8);
        // Brings the puzzle to its finished state: plates lowered, switch unusable, minigame
        // ended. The switch and its controller must exist once TuneBridge.Build returns, because a
        // null would throw here. CloseRailing adds the gate to the same state.
        room.LeftBehind().Add(plates, nameof(WrittenTune.SetLowered))
            .Add(game.attachedSwitch!.Get<InterrupteurController>()!, nameof(InterrupteurController.IsNowUnusable))
            .Add(game, nameof(BridgeMinigameController.KillMinigame));
        room.CheckpointOnce(plates.onLowered, "Room2_1", new(-4, 0, 1.6f), new(4, 2, Near));
        // Uses the name of the checkpoint above, so rename both together.
        room.Reached("Far bank", new(-4, 0, Near + Gap), new(4, 2, Length)).OpensWay("Room2_1");
        CloseRailing(room, plates);
        // Further dialogs as hints after many attempts.
        var words = room.Group("Long tried").Add<DialogController>(words => (words.dialogToActivate, words.oncePerVisit) = (["MusicBox1", "MusicBox2"], true));
        plates.onHintNeeded.Add(words, nameof(DialogController.Activate));
        room.Hint("MusicBox", new(-4, 0, 0), new(4, 2, Near), plates.onLowered);
    }

    /// <summary>The railing is closed until there is a bridge to go onto.</summary>
    private static void CloseRailing(SceneObject room, WrittenTune plates)
    {
        var gate = room.Group("Gate", new(0, 0, Near - 0.1f));
        var rail = gate.Group("Rail");
        Walkways.Railing(rail, new(-1.2f, 0, 0), new(1.2f, 0, 0));
        rail.Loosen();
        // The clip finds the railing by its child name, "Rail", so the two strings must match. The
        // player sits on the gate, which stays in place while the railing sinks by 1.4.
        var opens = gate.Add<ClipPlayer>().Add(new AnimationClip("Open").Move("Rail", (0, default), (0.8f, new(0, -1.4f, 0))));
        plates.onLowered.Add(opens, nameof(ClipPlayer.Play));
        room.LeftBehind().Add(gate, nameof(SceneObject.SetActive), false);
    }

    /// <summary>A large rotating drum with pins and a comb, below the bridge.</summary>
    private static void BuildDrum(SceneObject room)
    {
        // The drum's top is at -7.4 + 4.6 = -2.8, which is also the top of the second kill zone in
        // Build: change Axis or Radius and that zone must follow. Each half runs from 1.7 to 8.7,
        // 0.3 short of the side wall.
        const float Radius = 4.6f, Inner = 1.7f, Long = Half - 0.3f - Inner, Axis = -7.4f, At = Near + Gap / 2;
        var build = new MeshBuilder();
        // In two halves, between which the bridge goes down.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Cylinder(Radius, Long, 48), new(side * (Inner + Long / 2), 0, 0), Angles.FromEuler(0, 0, 90));
        // Parts take their materials in order: the cylinders get the casing, the pins the brass.
        build.NextPart();
        for (var i = 0; i < 150; i++)
        {
            // The same turn places the pin and tilts it, so it stands straight out of the drum at
            // any angle.
            var turn = Angles.FromEuler(TileNoise.Hash(i, 1) * 360, 0, 0);
            // Even pins go left and odd ones right, each on a tooth's track. For pin 0 a hash of
            // 0.5 gives track 6, so x is -(2.05 + 6 * 0.56) = -5.41.
            var across = (i % 2 * 2 - 1) * (Inner + 0.35f + MathF.Floor(TileNoise.Hash(i, 2) * Teeth) * Tooth);
            build.Add(Shapes.Box(0.16f, 0.3f, 0.16f), Vector3.Transform(new Vector3(across, Radius + 0.1f, 0), turn), turn);
        }
        var drum = room.Moving("Drum", build.Build("Drum", isMeasured: false), [Palette.Casing, Palette.Brass], new(0, Axis, At));
        // 96 eighths is also the length of the disc's loop, 48 notes of two eighths, so both come
        // round together.
        drum.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Turn", loops: true)
            .Turn("", AnimationClip.Curves(Curve.Linear, (0, default), (96 * Workshop.Eighth, new(-360, 0, 0)))));

        // The comb lies on a beam from wall to wall, the long teeth of the low notes on the left.
        const float High = -4.6f, Tip = At + 3.75f, Beam = Tip + 3.2f;
        var comb = new MeshBuilder();
        for (var i = 0; i < 2 * Teeth; i++)
        {
            var (side, number) = (i < Teeth ? -1 : 1, i % Teeth);
            comb.Add(Shapes.BevelledBox(Tooth - 0.08f, 0.1f, Beam - Tip, 0.02f), new(side * (Inner + 0.35f + number * Tooth), 0, (Tip + Beam) / 2));
        }
        room.Detail("Comb", comb.Build("Comb", isMeasured: false), Palette.Brass, new(0, High, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Detail("Comb beam", Shapes.BevelledBox(Half - 1.4f, 0.7f, 1, 0.04f), Palette.Casing, new(side * (Half + 1.4f) / 2, High - 0.1f, Beam + 0.4f));
    }

    /// <summary>
    /// A perforated disc around the exit, in which the tune's notes are visible as holes. It turns by
    /// one note with every second eighth.
    /// </summary>
    private static void BuildDisc(SceneObject room)
    {
        const float Inner = 2.9f, Outer = 7.7f, Step = 360f / Notes;
        const int Tracks = 7;
        var flat = Angles.FromEuler(90, 0, 0);
        var build = new MeshBuilder();
        build.Add(Forms.Ring(Inner, Outer, 0.1f, 72), default, flat).NextPart();
        foreach (var radius in (ReadOnlySpan<float>)[Inner, Outer])
            build.Add(Forms.Ring(radius - 0.09f, radius + 0.09f, 0.2f, 72), default, flat);
        build.NextPart();
        // Tracks lie at radii from 3.45 to 7.17, between the two brass rims.
        for (var track = 0; track < Tracks; track++)
        {
            var radius = Inner + 0.55f + track * 0.62f;
            for (var note = 0; note < Notes; note++)
            {
                // A hash of note and track picks the pattern, so a change to the bridge's tune
                // does not show here.
                if (TileNoise.Hash(note, track, 7) > 0.42f)
                    continue;
                var turn = Angles.FromEuler(0, 0, note * Step);
                // The width is 62% of one note's arc, so it grows outwards, from about 0.28 on the
                // first track to 0.58 on the last, and neighbours never touch.
                build.Add(Shapes.Box(radius * Step * Angles.ToRadians * 0.62f, 0.2f, 0.02f), Vector3.Transform(new Vector3(0, radius, -0.05f), turn), turn);
            }
        }
        var disc = room.Moving("Disc", build.Build("Disc", isMeasured: false), [bronze, Palette.Brass, Palette.Amber], new(0, 1.5f, Length - 0.12f));
        disc.Get<MeshRenderer>()!.CastsShadows = false;
        // Two keys for each note, the start and end of its step, and one to close the loop. Note 1
        // turns from -7.5 to -15 degrees between 2 and 2.6 eighths, then rests until 4, where the
        // next pair starts from the same angle.
        var ticks = new (float, Vector3)[2 * Notes + 1];
        for (var note = 0; note < Notes; note++)
        {
            var time = note * 2 * Workshop.Eighth;
            (ticks[2 * note], ticks[2 * note + 1]) = ((time, new(0, 0, -note * Step)), (time + 0.6f * Workshop.Eighth, new(0, 0, -(note + 1) * Step)));
        }
        // The last step ends at 94.6 eighths. This key holds -360 until 96, without which the loop
        // would restart early and lose its final rest.
        ticks[^1] = (Notes * 2 * Workshop.Eighth, new(0, 0, -360));
        disc.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Play", loops: true).Turn("", AnimationClip.Curves(Curve.Linear, ticks)));
    }

    private static readonly Material bronze = Surfaces.Brushed.Dress(new Material("Bronze") { Colour = Palette.Hex("6A4426"), Smoothness = 0.35f, Metal = 1 }, 0.5f);

    private static void BuildLight(SceneObject room)
    {
        Workshop.Embers(room, new(-Half, Bottom + 1, 0), new(Half, Bottom + 1, Length), 5, 24);
        // The far pair is turned by 180 degrees to face back into the room.
        foreach (var (z, yaw) in (ReadOnlySpan<(float, float)>)[(0, 0), (Length, 180)])
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Lamps.Sconce(room, new(side * 1.7f, 1.9f, z), yaw, 1.8f, 8);
        // On the disc, which is visible from the door.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Beam(new(side * 5, Top - 1, Length - 9), new(side * 2, 2, Length), Palette.AmberLight, 5, 18, 62, 0.5f);
        Workshop.Ribs(room, Half, Bottom, Top, 0.55f, 4.5f, 11, 17.5f, 24);
        // From the side onto the bridge, which is as bright as its banks once it is down.
        foreach (var (side, z) in (ReadOnlySpan<(int, float)>)[(-1, Near + 4), (1, Near + Gap - 4)])
            room.Beam(new(side * (Half - 1), 5.5f, z), new(0, 0, z), Palette.AmberLight, 9, 16, 90, 0.6f);
        // Light from below the drum.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Shine(new(side * 6.4f, -1.4f, 7.8f), Workshop.FurnaceLight, 5, 13, 1);
        room.Reflect(new(-Half, -4, 0), new(Half, Top, Length));
        room.Hum("Ambience/Well", new(0, -8, Length / 2), 36, 0.6f, 12);
    }
}
