namespace Velorn.Game.Settings;

/// <summary>What other editions offer here: holding a key in place of pressing it once.</summary>
public sealed partial class OptionsController
{
    public static void CheckCrouchToggleType() { }

    public static void CheckSprintToggleType() { }
}
