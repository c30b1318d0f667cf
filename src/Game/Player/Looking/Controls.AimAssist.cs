namespace Velorn.Game.Player;

/// <summary>Passes the taser's targets to <see cref="AimAssist"/>.</summary>
public sealed partial class Controls
{
    /// <summary>The view is being turned onto a target.</summary>
    public static bool currentlyAutoAiming => Instance is { aimAssist.IsPulling: true };

    public void StopAutoAimSnapping() => aimAssist.StopSnapping();

    /// <summary>Auto-aim is on, by the player's choice or the level's.</summary>
    internal static bool IsAimHelped => OptionsController.autoAim || Instance is { Journey.Level.HelpsAiming: true };

    /// <summary>Using the assist once rules out the achievement for playing without it.</summary>
    public void CheckAutoAimAchievementEligibility()
    {
        if (OptionsController.autoAim && IsInStory && !Journey.Level.BeginsStory)
            GameProgress.WasAssisted.Value = true;
    }
}
