namespace Velorn.Game.Player;

/// <summary>
/// The player's own fade, to black or to the colour a level ends in. It covers the HUD and stays while the next level loads.
/// </summary>
public sealed partial class Controls
{
    private const string BlackName = "Black";

    /// <summary>A fade is running, so others are ignored.</summary>
    internal bool m_widgetFadeOutInProgress;

    internal static SceneObject? HudPanel => Hud.Object.FindChild("Camera/Panel");

    /// <summary>The fade covers the picture completely.</summary>
    internal static bool IsFadedOut => BlackOverlay?.Get<Panel>() is { Alpha: > 0.95f };

    private static SceneObject? BlackOverlay => HudPanel?.FindChild(BlackName);

    public static void StartWidgetFadeOut(float duration, bool ignoreTimeScale)
    {
        if (Instance is not { m_widgetFadeOutInProgress: false } player || HudPanel is not { } panel)
            return;
        player.m_widgetFadeOutInProgress = true;
        var black = BlackOverlay ?? AddBlackOverlay(panel);
        var fade = black.TweenAlpha(1, duration);
        if (!ignoreTimeScale)
            fade.InGameTime();
        player.CallLater(nameof(FadeOutFinished), duration);
    }

    /// <summary>Adds a faint breathing light to the fade. It disappears with it.</summary>
    public static void BreatheInTheDark()
    {
        if (BlackOverlay is { } black)
            BreathingLight.Add(black);
    }

    public static void RemoveWidgetFadeOut(float duration)
    {
        if (Instance is not { } player || BlackOverlay is not { } black)
            return;
        player.m_widgetFadeOutInProgress = true;
        black.TweenAlpha(0, duration);
        player.CancelCalls(nameof(FadeOutFinished));
        player.CallLater(nameof(DeleteWidgetFade), duration);
    }

    internal void FadeOutFinished() => m_widgetFadeOutInProgress = false;

    public static void DeleteWidgetFade()
    {
        if (Instance is { } player)
        {
            player.m_widgetFadeOutInProgress = false;
            player.CancelCalls(nameof(FadeOutFinished));
            player.CancelCalls(nameof(DeleteWidgetFade));
        }
        BlackOverlay?.DestroyNow();
    }

    /// <summary>Clears the screen at once.</summary>
    public static void CancelAllFades() => DeleteWidgetFade();

    private static SceneObject AddBlackOverlay(SceneObject panel) => panel.World.Build(() =>
    {
        var black = new SceneObject(BlackName, panel);
        black.Add<Panel>(layer => (layer.Alpha, layer.Order) = (0.01f, 1000));
        black.Add<Sprite>(cover =>
        {
            cover.Name = "Square";
            cover.Colour = Hud.fadeColour;
            // Wider than any window.
            cover.Size = new Vector2(8000, 4000);
        });
        return black;
    });
}
