namespace Velorn.Game.Narrative;

/// <summary>Hides its object at first and lets it grow in, a little after it was asked to.</summary>
public sealed class AppearSmoothlyAdvanced : KineEventTarget
{
    private static readonly Vector3 hidden = new(0.001f, 0.001f, 0.001f);

    /// <summary>Shortest and longest wait in seconds; none at all for 0 and 0.</summary>
    public Vector2 rangeDelay = new(0.1f, 1.5f);

    public Vector3 targetScale = Vector3.One;
    public bool appearOnEnable = true;
    public bool appearOnFirstEnable;
    public bool disableOnStart = true;

    private bool isFirstEnable = true;
    private bool appeared;

    protected override void OnEnable()
    {
        if (appeared)
            return;
        if (!isFirstEnable)
        {
            if (appearOnEnable)
                Schedule();
            return;
        }
        Hide();
        if (disableOnStart)
            Object.SetActive(false);
        if (appearOnFirstEnable)
            Activate();
    }

    protected override void OnDisable() => CancelCalls(nameof(AppearNow));

    public override void Activate()
    {
        // Asked for before it was ever there, it must not hide itself again.
        if (isFirstEnable)
            Hide();
        Object.SetActive(true);
        Schedule();
        ReportToKine();
    }

    public void AppearNow()
    {
        appeared = true;
        CancelCalls(nameof(AppearNow));
        Object.TweenScale(targetScale, 0.2f);
    }

    public bool HasAppeard() => appeared;

    private void Hide()
    {
        isFirstEnable = false;
        if (Object.LocalScale != hidden)
            targetScale = Object.LocalScale;
        Object.LocalScale = hidden;
    }

    private void Schedule()
    {
        if (appeared)
            return;
        CancelCalls(nameof(AppearNow));
        var (shortest, longest) = (rangeDelay.X <= 0.2f ? 0.25f : rangeDelay.X, rangeDelay.Y);
        var wait = rangeDelay == Vector2.Zero ? 0.1f
            : shortest + MathF.Max(0, longest - shortest) * Random.Shared.NextSingle();
        CallLater(nameof(AppearNow), wait);
    }
}
