namespace Velorn.Game.Hud;

/// <summary>The card that tells what was achieved. What had to wait comes together.</summary>
public sealed class AchievementCard(InGameUIManager hud)
{
    private const float UsualTime = 4.5f, Between = 0.4f, Gathering = 0.3f;

    /// <summary>Seconds for reading one more.</summary>
    private const float TimeForOneMore = 1.6f;

    /// <summary>Seconds after which one was read, even if the card has to go sooner than usual.</summary>
    private const float Readable = 1.6f;

    /// <summary>Seconds on firm ground, so that it does not flash up between two flights.</summary>
    private const float AfterFlight = 1;

    private const int MostAtOnce = 5, MostOnCard = 2;

    public SceneObject card = null!;
    public Label label = null!;

    private Routine? routine;

    /// <summary>Seconds for which it still waits, although it could be shown.</summary>
    private float held;

    public bool IsShown => card.Active;

    /// <summary>What was not told yet, for a page that has the time.</summary>
    public IEnumerable<string> Waiting => Untold.Take(MostAtOnce);

    /// <summary>His own: the next player is not told of them.</summary>
    private static List<string> Untold => Profile.Current.Get<Achieved>().Untold;

    private Clock Time => hud.World.Time;

    internal static string Heading(int count) => Utils.GetLoc(count == 1 ? "AchievementUnlocked" : "Achievements");

    public void Announce(string id)
    {
        Untold.Add(id);
        if (routine is null)
            routine = hud.StartRoutine(ShowAll());
    }

    /// <summary>The first ones were read.</summary>
    public void Forget(int count) => Untold.RemoveRange(0, Math.Min(count, Untold.Count));

    /// <summary>Leaves the player in peace for some seconds, once it can be shown again.</summary>
    public void Hold(float seconds) => held = seconds;

    /// <summary>Ends a hold that has no end of its own: the level that began it is gone.</summary>
    internal void EndLastingHold()
    {
        if (float.IsPositiveInfinity(held))
            held = 0;
    }

    /// <summary>The time passes whether something waits or not.</summary>
    internal void Step()
    {
        if (IsOnFlight)
            held = MathF.Max(held, AfterFlight);
        else if (held > 0 && MayShow)
            held -= Time.RealDelta;
    }

    /// <summary>Not during cinematics or fades, nor beside another notice about the same thing or a chapter's title.</summary>
    private bool MayShow
    {
        get
        {
            if (!hud.m_fadeFinished || hud.IsDark || IMenu.Current is { ShowsLoadingPage: true } || IsPlaceTaken || hud.chapterDisplayObj.Active)
                return false;
            return PlayerControl.Instance is { } control
                ? !control.IsPaused && !control.IsWatching && !ScreenFade.IsUnderWay && !Session.IsChangingLevel
                : hud.World.Scenes.Active.Index == (int)GameScene.Menu;
        }
    }

    /// <summary>A notice, large words or a device's page would lie below it.</summary>
    private bool IsPlaceTaken => hud.notices.IsBusy || hud.announcementLabel.Object.Active || PlayerControl.Instance is { IsInMiniGame: true };

    /// <summary>It would hide where he is going to land.</summary>
    private static bool IsOnFlight => Controls.Instance is { jetpack.IsFlying: true };

    /// <summary>The upper right corner holds no buttons, score or times just now.</summary>
    private bool IsCornerFree => Journey.Current is { Level.IsStory: true } && !DeviceInUse.IsTouch && !hud.timerObj.Active && !hud.ingameHintButton.Active;

    private IEnumerator<Wait> ShowAll()
    {
        // What is achieved by one deed is reported within some frames.
        yield return Wait.RealSeconds(Gathering);
        while (Untold.Count > 0)
        {
            if (!MayShow || held > 0)
            {
                yield return Wait.NextFrame;
                continue;
            }
            var count = Math.Min(Untold.Count, MostOnCard);
            label.Text = $"[9FB6B3]{Heading(count)}[-]\n{FirstOnes(count)}";
            var (own, isCornerFree) = (Untold, IsCornerFree);
            HudTemplate.FitAchievementCard(card, label, isCornerFree);
            string[] told = [.. own.Take(count)];
            Forget(count);
            card.Appear(0.4f);
            hud.m_uiAudioSource.Play(hud.notices.goodSound);
            var time = UsualTime + (count - 1) * TimeForOneMore;
            var left = time;
            // Nor does it reach into a film, or to the next player.
            for (; left > 0 && MayShow && !IsOnFlight && own == Untold; left -= Time.RealDelta)
            {
                // A hint may be offered there meanwhile.
                if (isCornerFree && !IsCornerFree)
                    HudTemplate.FitAchievementCard(card, label, isCornerFree = false);
                yield return Wait.NextFrame;
            }
            // Whoever had no time to read them is told again.
            if (time - left < Readable * count)
                own.InsertRange(0, told);
            card.Disappear(left > 0 ? 0.15f : 0.4f);
            yield return Wait.RealSeconds(Between);
        }
        routine = null;
    }

    /// <summary>Each with what it is for, below its name: names alone would read like one text.</summary>
    private static string FirstOnes(int count) => string.Join('\n', Untold.Take(count).Select(id =>
        $"{Utils.GetLoc("Achievement_" + id)}\n[9FB6B3]{Utils.GetLoc($"Achievement_{id}_Text")}[-]"));

    private sealed class Achieved
    {
        public List<string> Untold { get; } = [];
    }
}
