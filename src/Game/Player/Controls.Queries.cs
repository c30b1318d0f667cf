namespace Velorn.Game.Player;

/// <summary>What other classes ask about the player.</summary>
public sealed partial class Controls
{
    /// <summary>The displayed health, 1 for 100 points.</summary>
    public float hpToShow
    {
        get => health.Shown * 0.01f;
        set => health.Shown = value;
    }

    public bool PCControls => !Utils.isMobilePlatform;

    /// <summary>The player may walk, jump and look now.</summary>
    public bool CanControlCharacter() =>
        control.MayAct && control.MayMove && !control.IsPaused && !control.IsInMiniGame && !m_initializing && cinematics.LetsPlay();

    public bool IsLeveEditor() => Journey.Level.Kind == LevelKind.Editor;

    /// <summary>The taser's aim line is drawn.</summary>
    public bool LaserState() => gunLineRenderer is { Enabled: true };

    /// <summary>Refreshes the prompt text of every switch.</summary>
    public void UpdateStrings() => InterrupteurController.UpdateAllStrings();
}
