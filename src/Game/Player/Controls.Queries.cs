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

    public bool IsAlive() => alive && GetHp() > 0;

    /// <summary>The health as it is shown: whole points, rounded up.</summary>
    public float GetHp() => MathF.Ceiling(health.Points);

    /// <summary>The player may walk, jump and look now.</summary>
    public bool CanControlCharacter() =>
        canControl && canMove && !pause && !inMiniGame && !m_initializing && cinematics.LetsPlay();

    public bool IsLeveEditor() => Journey.Level.Kind == LevelKind.Editor;

    /// <summary>The taser's aim line is drawn.</summary>
    public bool LaserState() => gunLineRenderer is { Enabled: true };

    public FootStepController.FloorType GetFloorType() => floor.Type;

    /// <summary>Refreshes the prompt text of every switch.</summary>
    public void UpdateStrings() => InterrupteurController.UpdateAllStrings();
}
