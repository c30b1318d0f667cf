namespace Velorn.Game.Settings;

/// <summary>
/// Cached settings that the whole game reads, and what changing them does: it applies at once and is saved. Each
/// topic has its own file.
/// </summary>
public sealed partial class OptionsController : Component
{
    /// <summary>Null in a level started without the front-end.</summary>
    public static OptionsController? Instance
    {
        get => field.Exists() ? field : null;
        internal set;
    }

    /// <summary>Applies all saved settings when the menu starts.</summary>
    public void RestoreValuesFromSave()
    {
        RestoreGameOptions();
        RestoreControlsOptions();
        RestorePictureOptions();
    }
}
