namespace Velorn.Scenes.Level1;

/// <summary>
/// Whoever stands before the lodestar has arrived: all over the well the sleepers' lights come on, those nearest to
/// it first.
/// </summary>
internal static class Arrival
{
    private const float FirstLight = 1, BetweenLights = 0.7f;

    public static void Build(SceneObject level)
    {
        var waking = new SceneObject("Waking", level, active: false);
        var clip = new AnimationClip("Waking");
        for (var bay = 0; bay < Well.Bays; bay++)
        {
            var name = $"Bay {bay}";
            var lights = waking.Detail(name, Well.SleepingCells(bay, 0.06f), Palette.WarmCell);
            lights.Get<MeshRenderer>()!.IsFixed = false;
            lights.SetActive(false);
            clip.Show(name, (0, false), (FirstLight + (Well.Bays - 1 - bay) * BetweenLights, true));
        }
        waking.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);
        // A note for each of them. It counts as music, which steps back gently when somebody speaks.
        waking.Add<AudioSource>(source =>
        {
            source.Clip = AudioClip.Load("Sounds/Ambience/Waking.ogg");
            (source.Group, source.PlaysOnEnable) = (SoundGroup.Music, true);
        });

        level.Trigger("Arrival", "Trigger", new(-2.5f, 5.2f, 71), new(2.5f, 7.2f, 76)).Add<TriggerScript>(arrival =>
        {
            arrival.objectsToEnableOnly = [waking];
            arrival.dialogToActivate = ["Arrival1", "Arrival2"];
            arrival.dialogDelay = FirstLight + Well.Bays * BetweenLights;
        });
    }
}
