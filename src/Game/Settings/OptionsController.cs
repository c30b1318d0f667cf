namespace Velorn.Game.Settings;

/// <summary>
/// What follows when a setting is changed, wherever that was done: it applies at once. The settings themselves are in
/// <see cref="GameSettings"/>. Each topic has its own file.
/// </summary>
public sealed partial class OptionsController : Component
{
    private readonly List<Action> endings = [];

    /// <summary>Null in a level started without the front-end.</summary>
    public static OptionsController? Instance
    {
        get => field.Exists() ? field : null;
        internal set;
    }

    protected override void OnCreate()
    {
        ListenToGameOptions();
        ListenToControlsOptions();
        ListenToPictureOptions();
    }

    protected override void OnDestroy() => endings.ForEach(end => end());

    /// <summary>Applies all saved settings when the menu starts, also for the next player.</summary>
    public void RestoreValuesFromSave()
    {
        RestoreGameOptions();
        TakeSensitivity();
        RestorePictureOptions();
    }

    private void On<T>(Saved<T> setting, Action apply)
    {
        setting.Changed += apply;
        endings.Add(() => setting.Changed -= apply);
    }
}
