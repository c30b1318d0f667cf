namespace Velorn.Game.Player;

/// <summary>
/// Fades the picture to black, or to the colour a level ends in. It covers the HUD and stays while the next level loads.
/// </summary>
public sealed class ScreenFade : Component
{
    private const string CoverName = "Black";

    /// <summary>It is getting darker or lighter, so others are ignored.</summary>
    private bool isUnderWay;

    /// <summary>It comes from the last level, and nothing in this one has asked for darkness yet.</summary>
    private bool isLeftOver;

    public static bool IsUnderWay => Cover is { isUnderWay: true };

    /// <summary>It covers the picture completely.</summary>
    public static bool IsComplete => Cover?.Get<Panel>() is { Alpha: > 0.95f };

    internal static SceneObject? HudPanel => InGameUIManager.Instance.Object.FindChild("Camera/Panel");

    private static ScreenFade? Cover => HudPanel?.FindChild(CoverName)?.Get<ScreenFade>();

    public static void Begin(float duration, bool ignoreTimeScale = false)
    {
        if (IsUnderWay || HudPanel is not { } panel)
            return;
        var cover = Cover ?? AddCover(panel);
        (cover.isUnderWay, cover.isLeftOver) = (true, false);
        var fade = cover.Object.TweenAlpha(1, duration);
        if (!ignoreTimeScale)
            fade.InGameTime();
        cover.CallLater(nameof(Finish), duration);
    }

    /// <summary>Adds a faint breathing light to the dark. It disappears with it.</summary>
    public static void Breathe()
    {
        if (Cover is { } cover)
            BreathingLight.Add(cover.Object);
    }

    /// <summary>Shows the picture again.</summary>
    public static void End(float duration)
    {
        if (Cover is not { } cover)
            return;
        cover.isUnderWay = true;
        cover.Object.TweenAlpha(0, duration);
        cover.CancelCalls(nameof(Finish));
        cover.CallLater(nameof(Clear), duration);
    }

    /// <summary>Shows the picture at once.</summary>
    public static void Clear() => Cover?.Object.DestroyNow();

    /// <summary>A new level begins. Where a light breathes, the dark stays until the level's first picture is ready.</summary>
    internal static void ClearForLevel()
    {
        if (Cover is { } cover && cover.Object.GetInChildren<BreathingLight>() != null)
            cover.StartRoutine(cover.ClearAfterPicture());
        else
            Clear();
    }

    private IEnumerator<Wait> ClearAfterPicture()
    {
        // Until then, a journey's first words have asked for darkness, too: it goes on without a gap.
        const float WordsBegin = 0.2f;
        isLeftOver = true;
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        foreach (var light in Object.Children.ToArray())
            light.Destroy();
        yield return Wait.Seconds(WordsBegin);
        if (isLeftOver)
            Clear();
    }

    /// <summary>It goes on out of sight, so that it doesn't cover the menu.</summary>
    internal static void SetVisible(bool state) => Cover?.Get<Panel>()?.Enabled = state;

    internal void Finish() => isUnderWay = false;

    private static ScreenFade AddCover(SceneObject panel) => panel.World.Build(() =>
    {
        var black = new SceneObject(CoverName, panel);
        black.Add<Panel>(layer => (layer.Alpha, layer.Order) = (0.01f, 1000));
        black.Add<Sprite>(cover =>
        {
            cover.Name = "Square";
            cover.Colour = InGameUIManager.Instance.fadeColour;
            // Wider than any window.
            cover.Size = new Vector2(8000, 4000);
        });
        return black.Add<ScreenFade>();
    });
}
