/*
 * Shrinks its object on the first enabling, or on an earlier Activate, and remembers its size.
 * Activate and, if appearOnEnable is set, later enablings go through Schedule, which plans
 * AppearNow after a random delay. Once appeared is set, neither starts it again.
 */
namespace Velorn.Game.Devices;

/// <summary>Hidden at first. When activated, it grows to its size after a random delay.</summary>
public sealed partial class AppearSmoothlyAdvanced : KineEventTarget
{
    private static readonly Vector3 hidden = new(0.001f, 0.001f, 0.001f);

    /// <summary>Shortest and longest delay in seconds.</summary>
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

    /// <summary>
    /// A pending appearance is dropped; enabling plans a new one if appearOnEnable is set.
    /// </summary>
    protected override void OnDisable() => CancelCalls(nameof(AppearNow));

    public override void Activate()
    {
        // Activated before its first enabling, it must not hide itself then.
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

    private void Hide()
    {
        isFirstEnable = false;
        // An object already at the hidden scale keeps the targetScale it was given.
        if (Object.LocalScale != hidden)
            targetScale = Object.LocalScale;
        Object.LocalScale = hidden;
    }

    private void Schedule()
    {
        if (appeared)
            return;
        CancelCalls(nameof(AppearNow));
        // The range 0.1 to 1.5 becomes 0.25 to 1.5, as a shortest delay up to 0.2 is raised to
        // 0.25. A range of zero gives 0.1, and a longest below the shortest gives the shortest.
        var (shortest, longest) = (rangeDelay.X <= 0.2f ? 0.25f : rangeDelay.X, rangeDelay.Y);
        var wait = rangeDelay == Vector2.Zero ? 0.1f
            : shortest + MathF.Max(0, longest - shortest) * Random.Shared.NextSingle();
        CallLater(nameof(AppearNow), wait);
    }
}
