namespace Velorn.Game.Player;

/// <summary>What other classes ask about the player.</summary>
public sealed partial class Controls
{
    public bool PCControls => !Utils.isMobilePlatform;

    /// <summary>The player may walk, jump and look now.</summary>
    public bool CanControlCharacter() =>
        control.MayAct && control.MayMove && !control.IsPaused && !control.IsInMiniGame && !m_initializing && cinematics.LetsPlay();

    public bool IsLeveEditor() => Journey.Level.Kind == LevelKind.Editor;

    /// <summary>Refreshes the prompt text of every switch.</summary>
    public void UpdateStrings() => InterrupteurController.UpdateAllStrings();

    public static bool IsInHalloweenEvent() => World.Current.Scenes.Active().Kind == LevelKind.Halloween;

    public static bool IsInXmasEvent() => World.Current.Scenes.Active().Kind == LevelKind.Christmas;
}
