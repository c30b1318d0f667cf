using NoticeColour = Velorn.Game.Hud.InGameUIManager.NotificationColor;
using NoticeType = Velorn.Game.Hud.InGameUIManager.NotificationType;

namespace Velorn.Game.Hud;

/// <summary>One-line notices, one at a time. A new one replaces the current one; the same one is not restarted.</summary>
public sealed class Notices(InGameUIManager hud)
{
    private const float BesideTitle = 470;

    /// <summary>A line's greatest width, there and elsewhere.</summary>
    private const float WidthBesideTitle = 760, UsualWidth = 1200;

    /// <summary>Tasks can be as wide as half of the screen, and often come together with a notice.</summary>
    private const float BelowTask = 120;

    /// <summary>Seconds for which somebody still knows what he was told about a thing that he touches.</summary>
    private const float Known = 20;

    /// <summary>Seconds in which it appears and most of it is written. Only then its own time begins.</summary>
    private const float Coming = 0.5f;

    /// <summary>Below the upper edge, and below the band in a cinematic.</summary>
    internal const float Place = -44;

    public Panel panel = null!;
    public Sprite background = null!;
    public Label label = null!;
    public AudioClip? sound, badSound, goodSound;

    /// <summary>Ticks for a changed score, which come every few seconds.</summary>
    public AudioClip? scoreSound, lostScoreSound;

    private Routine? routine;

    private (NoticeType Type, float Until) known;

    /// <summary>The last one asked for, which may still be delayed.</summary>
    private NoticeType latest;

    /// <summary>The visible notice; none while it is delayed.</summary>
    public NoticeType Current { get; private set; }

    /// <summary>One is visible, or about to come.</summary>
    public bool IsBusy => routine is { IsDone: false };

    /// <param name="inRealTime">A pause still stops it, except for menu notices.</param>
    /// <param name="text">For what the type alone can't tell.</param>
    public void Show(NoticeType type, NoticeColour colour, float delay, float duration, bool inRealTime = false, string? text = null)
    {
        if (Session.IsChangingLevel || type == NoticeType.None || type == Current)
            return;
        // Little fuel is also seen on its bar and heard, but what was found is only told here, and once.
        if (type == NoticeType.LowFuel && Current is NoticeType.ColorPackCollected or NoticeType.RecordingCollected)
            return;
        // Many a checkpoint lies behind a door that no thing may pass: where that went is told in full, and so is what he has just found.
        if (type == NoticeType.Checkpoint && Current is NoticeType.MirrorRespawned or NoticeType.CubeRespawned
            or NoticeType.PowerCoreRespawned or NoticeType.TabletRespawned or NoticeType.EncKeyRespawned or NoticeType.UnauthorizedObject
            or NoticeType.ColorPackCollected or NoticeType.RecordingCollected)
            return;
        hud.StopRoutine(routine);
        latest = type;
        routine = hud.StartRoutine(ShowInTime(type, colour, delay, duration, inRealTime, text));
    }

    /// <summary>For a thing that the player does not need, and that therefore stays where it is.</summary>
    public void Refuse(NoticeType type) => TellOnce(type, NoticeColour.Red);

    /// <summary>He may touch the thing again soon, or the next one, and knows it then: as long as he goes on, he is not told again.</summary>
    public void TellOnce(NoticeType type, NoticeColour colour)
    {
        var isKnown = type == known.Type && hud.World.Time.RealNow < known.Until;
        known = (type, hud.World.Time.RealNow + Known);
        if (!isKnown)
            Show(type, colour, 0, 1.5f);
    }

    /// <summary>Tells how many of all are done, at once: the notice of the one before gives way.</summary>
    public void TellCount(NoticeType type, int done, int all)
    {
        Withdraw(type);
        Show(type, NoticeColour.Green, 0, 2, text: NoticeTexts.OfCount(type, done, all));
    }

    /// <summary>Removes the current notice, also a delayed one.</summary>
    public void Cancel()
    {
        hud.StopRoutine(routine);
        Clear();
    }

    /// <summary>Removes the visible notice. One that is delayed still comes.</summary>
    public void Hide()
    {
        if (Current != NoticeType.None)
            Cancel();
    }

    /// <summary>
    /// In the menu nobody reads what a level told or was about to tell. The delay of such a notice would never end there, and keep
    /// others away.
    /// </summary>
    internal void LeaveLevel()
    {
        if (BelongsOverMenus(latest))
            panel.Enabled = true;
        else
            Cancel();
    }

    /// <summary>Fades out a notice that no longer holds.</summary>
    public void Withdraw(NoticeType type)
    {
        if (type != Current)
            return;
        hud.StopRoutine(routine);
        End();
    }

    /// <summary>A new score is told. The last one may still show, and would keep it away.</summary>
    public void MakeRoomForScore()
    {
        if (IsScore(Current) || Current is NoticeType.XmasCold or NoticeType.XmasLight)
            Cancel();
    }

    /// <summary>Whether it is to be read over menus, too.</summary>
    public static bool BelongsOverMenus(NoticeType type) => type is NoticeType.ControllerConnected or NoticeType.ControllerDisconnected
        or NoticeType.QuickLoadNotAvailable or NoticeType.QuickSaveNotAvailable or NoticeType.QuickSaveNotFound
        or NoticeType.ColorIsLocked or NoticeType.ANDROID_4K_NOTICE or NoticeType.VelornoweenIsLocked
        or NoticeType.VelornXMASIsLocked;

    private IEnumerator<Wait> ShowInTime(NoticeType type, NoticeColour colour, float delay, float duration, bool inRealTime, string? text)
    {
        var isReal = inRealTime || TimeManipulator.IsRunning;
        Clear();
        if (!isReal)
            yield return Wait.Seconds(delay);
        for (var left = isReal ? delay : 0; left > 0; left -= Passed(whileNobodyPlays: false))
            yield return Wait.NextFrame;
        // It can wait, and what a cinematic shows can't.
        if (type == NoticeType.Checkpoint)
            yield return Wait.Until(static () => PlayerControl.Instance is not { IsWatching: true });

        Current = type;
        ShowNow(type, colour, isReal, text ?? NoticeTexts.Of(type));
        for (var left = Coming + duration; left > 0; left -= Passed(whileNobodyPlays: true))
            yield return Wait.NextFrame;
        // From here on, the same notice can be requested again.
        End();

        float Passed(bool whileNobodyPlays)
        {
            if (!isReal)
                return hud.World.Time.Delta;
            var goesOn = PlayerControl.Instance is { } control ? !control.IsPaused : whileNobodyPlays;
            if (!goesOn && !BelongsOverMenus(type))
                return 0;
            // A pause has hidden it, together with the rest of the HUD.
            panel.Enabled |= !goesOn;
            return hud.World.Time.RealDelta;
        }
    }

    private void ShowNow(NoticeType type, NoticeColour colour, bool isReal, string text)
    {
        var (ground, mark, heard) = colour switch
        {
            NoticeColour.Red => (new Colour(1, 0.47f, 0.47f), "[FFEEEE]", badSound),
            NoticeColour.Green => (new Colour(0.51f, 1, 0.635f), "[DDFFDD]", goodSound),
            NoticeColour.Orange => (new Colour(1, 0.706f, 0.412f), "[FFF9E6]", sound),
            _ => (new Colour(0.345f, 0.89f, 1), "[AAFFFF]", sound),
        };
        background.Colour = ground;
        // Menu pages have their title at the left, so the notice moves to the right.
        var isOverPage = IMenu.Current is { HasNoOpenPage: false };
        label.Width = isOverPage ? WidthBesideTitle : UsualWidth;
        label.Get<Typewriter>()!.Write($"{mark}{text}[-]");
        background.Size = label.TextSize + new Vector2(2 * Theme.Margin, 2 * Theme.Gap);
        panel.Enabled |= isReal;
        var toEdge = (hud.Get<InterfaceRoot>()?.Width ?? float.PositiveInfinity) / 2 - Theme.Gap - background.Width / 2;
        var place = isOverPage ? new Vector3(MathF.Min(BesideTitle, toEdge), Place, 0) : new Vector3(0, Place - BelowTask, 0);
        panel.Object.LocalPosition = hud.KineBandsDisplayed ? place - new Vector3(0, HudTemplate.BandHeight, 0) : place;
        panel.Object.Appear();
        if (IsScore(type))
            hud.m_uiAudioSource.Play(colour == NoticeColour.Red && type == NoticeType.HalloweenEventScoreChange ? lostScoreSound : scoreSound);
        else if (type is not (NoticeType.Checkpoint or NoticeType.LowFuel))
            hud.m_uiAudioSource.Play(heard);
    }

    private static bool IsScore(NoticeType type) =>
        type is NoticeType.HalloweenEventScoreChange or NoticeType.XmasBellRed or NoticeType.XmasBellGreen;

    private void End()
    {
        Current = NoticeType.None;
        panel.Object.Disappear();
    }

    private void Clear()
    {
        panel.Object.SetActive(false);
        Current = NoticeType.None;
    }
}
