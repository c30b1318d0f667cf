namespace Velorn.Scenes.Level5;

/// <summary>The way to the loop ending: a museum, which transforms into a corridor, and a copy of the first cell.</summary>
internal sealed class Loop
{
    /// <summary>The entrance's distance from the museum's closed end.</summary>
    public const float Entrance = 3.2f;

    /// <summary>Where most people catch the box, along the way.</summary>
    private const float UsualStart = 36;

    /// <param name="at">The middle of the tall door's threshold, behind it. The way runs on to the east.</param>
    /// <param name="door">The tall door. It goes with the museum.</param>
    public Loop(SceneObject level, Vector3 at, PorteScript door, SceneObject shots)
    {
        var way = level.Group("Loop", at + new Vector3(-Entrance, 0, Museum.Width / 2 + 0.1f));
        var museum = new Museum(way, Entrance);
        var machine = new LoopCorridor(way, Entrance);
        SceneObject[] wholes = [museum.Hall, museum.Lights, museum.EndWall];
        Box = museum.Box;
        var cell = LastCell.Build(way, new(LoopCorridor.End, 0, 0), Box, shots);
        // One sees from the corridor into the cell: their light belongs together.
        foreach (var part in (ReadOnlySpan<SceneObject>)[machine.Object, cell])
            part.TakesPlaceOf(wholes);
        // If the box is lost in the corridor, it respawns on firm ground.
        Box.m_overrideRespawnPoint = way.Group("Where the box comes back", new(LoopCorridor.End - 1.4f, 0.4f, -1.5f));
        // Disabled until the player is in the museum; otherwise it would react from far away.
        Box.Object.SetActive(false);
        AtMuseum = way.Checkpoint("LoopEnding_CorridorStart", new(Entrance - 1.3f, 0, -2), new(Entrance + 1.3f, 2.4f, -0.8f), 90);
        // In the middle of the hall, which he sees whole.
        AtMuseum.WakesAt(way, new(Entrance + 1.6f, 1.2f, 0));
        foreach (var coming in (ReadOnlySpan<EventList>)[AtMuseum.onSave, AtMuseum.onSpawn])
            coming.Add(Box.Object, nameof(SceneObject.SetActive), true);

        // Entering the cell starts chapter 1's music and stops the box's reactions.
        AtTheCell = cell.Trigger("At the cell", "Trigger", new(0.3f, 0, -1), new(1, 2.4f, 1)).Add<TriggerScript>();
        var recording = Recordings.Build(way, 14, new(LoopCorridor.End - 1.3f, 1, 1.7f));
        recording.Object.SetActive(false);
        var falls = way.Trigger("Floor falls", "Trigger", new(0, 0, -3), new(Museum.Length, 3, 3));
        var start = falls.Add<TriggerScript>().onEnter;
        start.ToPlayer(player => machine.BreakBehind(way.ToLocal(player.Object.Position).X));
        start.Add(machine.Tiles, nameof(FallingTilesController.Activate));
        falls.SetActive(false);

        // On the run, red edges tell of the gaps, which one sees through the box.
        Box.IsPaleIfWrong(true);
        AtTheCell.onEnter.Listen(() => Box.IsPaleIfWrong(false));
        AtTheCell.onEnter.Listen(() => InGameUIManager.Instance.achievementCard.Hold(0));

        // The glare of the sun outside would be seen through the corridor, whose walls are new.
        var glare = cell.GetInChildren<LensFlare>(includeInactive: true)!;
        glare.Enabled = false;
        AtTheCell.onEnter.Listen(() => glare.Enabled = true);
        // What he ran from does not shine into the cell.
        AtTheCell.onEnter.Add(machine.Tiles.m_edge!, nameof(SceneObject.SetActive), false);

        var flight = Box.Flees();
        // Dark walls swallow more of it than of the green.
        flight.redLightColor *= 2;
        flight.onFirstFlight.FinishesTask("LoopEnding_CorridorStart", "Flight");
        Box.onFirstPickup.Listen(() =>
        {
            // The next one comes when the lights are back on.
            if (InGameUIManager.Instance.CurrentTask == "Task_Level5_LoopEnding_CorridorStart_Flight")
                PlaceTask.Instance.Tick();
        });
        var change = flight.m_pandoraTransformCorridor = Box.Object.Add<PandoraTransformCorridor>(made => (made.m_avoidPlayer, made.wayOut) = (flight, machine.Door.Object));
        var flats = Flats.Build(way, museum);
        change.onTransformed.ToPlayer(player => flats.Fall(way.ToLocal(player.Object.Position).X));
        (flight.m_museumCorridor, flight.m_museumLights, flight.m_museumDoor) = (museum.Hall, museum.Lights, museum.EndWall);
        flight.m_museumCorridorEntryDoor = door.Object;
        (flight.m_scifiCorridor, flight.m_scifiDoor, flight.m_endRoom) = (machine.Object, machine.Door.Object, cell);
        (flight.activateFallingGroundsTrigger, flight.m_loopRecording) = (falls, recording.Object);
        var run = way.CheckpointOnce(change.onTransformed, "LoopEnding_Run", new(1, 0, -2.4f), new(Museum.Length - 1, 2.4f, 2.4f), 90);
        // Nobody reads while he runs.
        foreach (var begins in (ReadOnlySpan<EventList>)[change.onTransformed, run.onSpawn])
            begins.Listen(() => InGameUIManager.Instance.achievementCard.Hold(float.PositiveInfinity));
        // Whoever dies begins again where his run began.
        run.onSave.ToPlayer(player => GameProgress.RunStart.Value = way.ToLocal(player.Object.Position));
        var begin = Math.Clamp(GameProgress.RunStart.Value is { X: > 0 } kept ? kept.X : UsualStart, Entrance, Museum.Length - 6);
        run.WakesAt(way, new(begin, 1.2f, 0));
        var running = way.Trigger("Running", "Trigger", new(begin + 1.5f, 0, -3), new(Museum.Length, 3, 3));
        running.Add<TriggerScript>().onEnter.Add(falls, nameof(SceneObject.SetActive), true);
        running.SetActive(false);
        run.onSpawn.Listen(() =>
        {
            WakeWithBox(begin);
            // What he runs from comes near him, and waits there until he runs.
            machine.BreakBehind(begin, 8);
            running.SetActive(true);
        });
        // Whoever has come home need not run again. It is told by nothing: the cell is quiet.
        var home = way.Checkpoint("LoopEnding_Cell", new(LoopCorridor.End + 1.2f, 0, -2), new(LoopCorridor.End + 3, 2.4f, 2.5f), 35, isTold: false);
        // The cell itself comes only when he has already been put there.
        way.Barrier("Ground to wake on", new(LoopCorridor.End + 1, -0.2f, -2), new(LoopCorridor.End + 3.2f, 0, 2.5f));
        home.onSpawn.Listen(() =>
        {
            WakeWithBox(LoopCorridor.End + 2);
            AtTheCell.onEnter.Fire();
        });
        (flight.audioSourceToUse, flight.hitGroundSound) = (Box.Object.FindChild("Audio")!.Get<AudioSource>(), AudioClip.Load("Sounds/Devices/CubeHit1.ogg"));

        // He has caught it once.
        void WakeWithBox(float along)
        {
            Box.Object.LocalPosition = new Vector3(along + 2, 0.4f, 0);
            Box.Object.SetActive(true);
            change.TransformAtOnce();
            Box.ActivateBloc();
        }
    }

    public BlocScript Box { get; }

    public CheckpointController AtMuseum { get; }

    public TriggerScript AtTheCell { get; }
}
