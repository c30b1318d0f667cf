namespace Velorn.Game.Player;

/// <summary>The player's own fade to black, which lies over the HUD.</summary>
public sealed partial class Controls
{
    internal bool m_widgetFadeOutInProgress;

    public static void StartWidgetFadeOut(float duration, bool ignoreTimeScale) { }

    public static void RemoveWidgetFadeOut(float duration) { }

    internal void FadeOutFinished() { }

    public static void DeleteWidgetFade() { }

    public static void CancelAllFades() { }

    internal void Chapter4RealFadeOut() { }
}
