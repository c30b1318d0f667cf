namespace Velorn.Scenes.Level1;

/// <summary>
/// Whoever stands before the lodestar has arrived: all over the well the sleepers' lights come on, those nearest to
/// it first. The voice tells him to look, and sends him on over the bridge that unfolds.
/// </summary>
internal static class Arrival
{
    /// <summary>She tells him to turn round first, so that he sees them come on.</summary>
    private const float FirstWord = 0.3f, FirstLight = 3.5f, BetweenLights = 0.7f;

    /// <summary>Time to turn round and look, before a bridge calls him on.</summary>
    private const float Looking = 11.5f;
    private static readonly Vector3 low = new(-3.7f, 5.2f, 70.7f), high = new(3.7f, 7.2f, 76.7f);

    public static void Build(SceneObject level, BridgeController bridge)
    {
        var waking = new SceneObject("Waking", level, active: false);
        var clip = new AnimationClip("Waking");
        var cells = new SceneObject[Well.Bays];
        for (var bay = 0; bay < Well.Bays; bay++)
            ShowAfter(cells[bay] = Well.WakingCells(waking, bay), FirstLight + (Well.Bays - 1 - bay) * BetweenLights);
        // A note for each of them. It counts as music, which steps back gently when somebody speaks.
        var notes = waking.Group("Notes");
        notes.Add<AudioSource>(source =>
        {
            source.Clip = AudioClip.Load("Sounds/Ambience/Waking.ogg");
            (source.Group, source.PlaysOnEnable) = (SoundGroup.Music, true);
        });
        ShowAfter(notes, FirstLight - 1);
        // A place of its own, as the words are also for those who go on with a saved game here: they are greeted first.
        var words = waking.Trigger("Words", "Trigger", low, high);
        words.Add<TriggerScript>(place =>
        {
            place.dialogToActivate = ["Arrival1", "Arrival2"];
            place.onEnter.Listen(() => bridge.CallLater(nameof(BridgeController.Deploy), Looking));
        });
        ShowAfter(words, FirstWord);
        var film = waking.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);

        var arrival = level.Trigger("Arrival", "Trigger", low, high);
        arrival.Add<TriggerScript>(place => place.objectsToEnableOnly = [waking]);
        // They stay awake, and are not woken twice.
        level.LeftBehind().Listen(() =>
        {
            arrival.SetActive(false);
            film.PlaysOnEnable = false;
            foreach (var lights in cells)
                lights.SetActive(true);
            waking.SetActive(true);
        });

        void ShowAfter(SceneObject part, float seconds)
        {
            part.SetActive(false);
            clip.Show(part.Name, (0, false), (seconds, true));
        }
    }
}
