namespace Velorn.Game.Hud;

/// <summary>
/// One line in the list of objectives. It is shown for a while and can be shown again, until it is marked as done or
/// cancelled. Times are in real seconds.
/// </summary>
public sealed class ObjectiveEntryController : Component
{
    private const float FinishedStays = 2.2f;

    /// <summary>Seconds until somebody has seen what stands there.</summary>
    private const float ReadAfter = 1;

    public Label text = null!;

    /// <summary>A dark background behind the line.</summary>
    public Sprite ground = null!;
    public SceneObject checkbox = null!;
    public SceneObject check = null!;
    public SceneObject cross = null!;

    public string assignedKey = "";
    public bool accomplished;
    public bool cancelled;
    public bool currentlyDisplayed;

    /// <summary>The position that it moves to.</summary>
    public float desiredYPosition;

    private float displayDurationRemainingTime, shownFor;
    private float glide;

    /// <summary>Seconds until it appears, and until it is marked; negative for never.</summary>
    private float showsIn = -1, marksIn = -1;

    private bool IsFinished => accomplished || cancelled;

    /// <summary>Whoever reads of an achievement reads this afterwards.</summary>
    private bool IsOvershadowed => !IsFinished && InGameUIManager.Instance.achievementCard.IsShown;

    /// <summary>It has stood there for long enough to be known.</summary>
    public bool IsRead => currentlyDisplayed && shownFor >= ReadAfter;

    /// <summary>It was shown as finished and can be removed.</summary>
    internal bool IsDone { get; private set; }

    public void SetLocalizedKey(string key)
    {
        assignedKey = key;
        RefreshText();
    }

    public void RefreshText()
    {
        text.Text = Utils.GetLoc(assignedKey);
        var length = text.Object.LocalPosition.X - text.Width / 2 + text.TextSize.X;
        ground.Size = SoftText.GroundFor(new Vector2(length, text.TextSize.Y));
        ground.Object.LocalPosition = new Vector3(length / 2, 0, 0);
    }

    /// <summary>A line that is visible already only gets a little more time.</summary>
    public void Show(float delay, float duration, bool force)
    {
        if (IsFinished && !force)
            return;
        if (currentlyDisplayed)
        {
            displayDurationRemainingTime += 0.2f;
            return;
        }
        displayDurationRemainingTime = duration + 0.2f;
        showsIn = delay;
        if (delay <= 0)
            ShowNow();
    }

    /// <summary>For a player who asks: at once, and not letter by letter.</summary>
    public void ShowWhole(float duration)
    {
        Show(0, duration, false);
        if (!IsFinished)
            displayDurationRemainingTime = MathF.Max(displayDurationRemainingTime, duration);
        // He asked for it, and reads it.
        shownFor = ReadAfter;
        FinishText();
    }

    public void FinishText() => text.Get<Typewriter>()?.Finish();

    public void Accomplish(float delay)
    {
        if (!IsFinished)
            Finish(out accomplished, delay);
    }

    public void Cancel(float delay)
    {
        if (!IsFinished)
            Finish(out cancelled, delay);
    }

    public void Hide(bool atOnce = false)
    {
        showsIn = -1;
        if (marksIn >= 0)
            Mark();
        currentlyDisplayed = false;
        Object.Disappear(atOnce ? 0 : Theme.Fade);
        IsDone = IsFinished;
    }

    /// <summary>Also called while the line is inactive.</summary>
    internal void Step()
    {
        if (showsIn >= 0 && (showsIn -= Time.RealDelta) < 0)
            ShowNow();
        if (marksIn >= 0 && (marksIn -= Time.RealDelta) < 0)
            Mark();
        if (currentlyDisplayed)
            shownFor += Time.RealDelta;
        if (currentlyDisplayed && marksIn < 0 && !IsOvershadowed && (displayDurationRemainingTime -= Time.RealDelta) <= 0)
            Hide();
        var y = Smoothing.Damp(Object.LocalPosition.Y, desiredYPosition, ref glide, 0.2f, Time.Delta);
        Object.LocalPosition = Object.LocalPosition with { Y = y };
    }

    private void ShowNow()
    {
        showsIn = -1;
        shownFor = 0;
        currentlyDisplayed = true;
        Object.Appear();
        text.Get<Typewriter>()?.Restart();
    }

    private void Finish(out bool how, float delay)
    {
        if (!currentlyDisplayed)
            Show(0, FinishedStays, true);
        how = true;
        marksIn = delay;
    }

    private void Mark()
    {
        marksIn = -1;
        displayDurationRemainingTime = FinishedStays;
        var isOnWhite = SoftText.IsPale(ground);
        text.Colour = accomplished ? isOnWhite ? Theme.DarkGreen : Theme.Green : isOnWhite ? Theme.Line : Theme.Dust;
        var mark = accomplished ? check : cross;
        mark.Get<Sprite>()!.Colour = text.Colour;
        mark.SetActive(true);
        checkbox.TweenColour(text.Colour, Theme.Fade);
    }
}
