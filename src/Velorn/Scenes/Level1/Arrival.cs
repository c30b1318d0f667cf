namespace Velorn.Scenes.Level1;

/// <summary>
/// The player reaches the terrace before the lodestar: a dialog makes him turn around, and before his eyes lights come on all
/// over the well, the nearest to the lodestar first. It leads on to the next bridge.
/// </summary>
internal static class Arrival
{
    /// <summary>In seconds. The lights' begin when they do, and have a note each.</summary>
    private const float FirstWord = 0.3f, FirstLight = 0.3f, BetweenLights = 0.7f, FirstNote = 1;

    /// <summary>Seconds in which he has heard that he is to turn around, and has done so.</summary>
    private const float Turning = 5.5f;

    /// <summary>Seconds before the bridge extends at the earliest, for looking at the lights.</summary>
    private const float Looking = 6;
    private static readonly Vector3 middleOfBridge = new(8.6f, 5.2f, 73);
    private static readonly Vector3 low = new(-3.7f, 5.2f, 70.7f), high = new(3.7f, 7.2f, 76.7f);

    public static void Build(SceneObject level, BridgeController bridge)
    {
        var lights = new SceneObject("Waking lights", level, active: false);
        var clip = new AnimationClip("Waking");
        var cells = new SceneObject[Well.Bays];
        for (var bay = 0; bay < Well.Bays; bay++)
        {
            cells[bay] = Well.WakingCells(lights, bay);
            cells[bay].SetActive(false);
            clip.Show(cells[bay].Name, (0, false), (FirstLight + (Well.Bays - 1 - bay) * BetweenLights, true));
        }
        var film = lights.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);
        // In the music group, so that it gets quieter during dialogs.
        var notes = lights.Group("Notes");
        notes.Add<AudioSource>(source =>
        {
            source.Clip = AudioClip.Load("Sounds/Ambience/Waking.ogg");
            (source.Group, source.PlaysOnEnable, source.PlaybackTime) = (SoundGroup.Music, true, FirstNote - FirstLight);
        });

        var waking = new SceneObject("Waking", level, active: false);
        waking.Add<AwaitedSight>(made => (made.sight, made.place, made.patience) = (lights, Well.Behind, Turning));
        // A separate volume, because players who resume here hear another dialog first.
        var words = waking.Trigger("Words", "Trigger", low, high);
        var unveiling = new SceneObject("Unveiling", waking, active: false);
        unveiling.Add<Unveiling>(made => (made.bridge, made.middle, made.delay) = (bridge, middleOfBridge, Looking));
        ShowWork(unveiling, bridge);
        var announced = waking.Group("Says Arrival1").Add<DialogController>(made => (made.dialogToActivate, made.oncePerVisit) = (["Arrival1", "Arrival2"], true));
        words.Add<TriggerScript>(place => place.onEnter.Add(announced, nameof(DialogController.Activate)).Add(unveiling, nameof(SceneObject.SetActive), true));
        words.SetActive(false);
        waking.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Words").Show(words.Name, (0, false), (FirstWord, true)));

        var arrival = level.Trigger("Arrival", "Trigger", low, high);
        arrival.Add<TriggerScript>(place => place.objectsToEnableOnly = [waking]);
        // The lights are on already for players who start later.
        level.LeftBehind().Listen(() =>
        {
            arrival.SetActive(false);
            film.PlaysOnEnable = false;
            notes.SetActive(false);
            foreach (var bay in cells)
                bay.SetActive(true);
            lights.SetActive(true);
        });
    }

    /// <summary>Lamps blink on the folded bridge's posts and its motor warms up, so that nobody looks for a switch.</summary>
    private static void ShowWork(SceneObject unveiling, BridgeController bridge)
    {
        var work = new SceneObject("Work", unveiling);
        work.SetPose(bridge.Object.Position, bridge.Object.Rotation);
        var lamps = work.Group("Lamps");
        var dome = Forms.Turned("Work lamp", 16, new(0.001f, 0.16f), new(0.05f, 0.14f), new(0.08f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var post = new Vector3(side * 1.03f, 1.12f, -0.12f);
            bridge.Object.Fine("Dark lamp", dome, [Palette.Casing], post).LocalScale = new(0.94f);
            lamps.Fine("Lamp", dome, [Palette.Amber], post);
        }
        lamps.Shine(new(0, 1.5f, -0.4f), Palette.AmberLight, 2.5f, 5, 0.3f).IsFixed = false;
        work.Hum("Devices/Ride", new(0, -0.2f, 0.5f), 22, 0.45f).Pitch = 0.6f;
        work.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Blink", loops: true).Show("Lamps", (0, true), (0.5f, false), (0.95f, false), (1, true)));
        bridge.onDeploy.Add(work, nameof(SceneObject.SetActive), false);
    }
}
