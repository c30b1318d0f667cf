namespace Velorn.Game.Narrative;

/// <summary>A flock of crows that wake up one by one, fly slowly for a while, then at full speed.</summary>
public sealed class CrowsController : Component
{
    private const float Between = 0.1f;

    public Animator[] animators = [];
    public bool slowDown = true;
    public bool overrideSpeed;
    public float overrideSpeedVal = 3;

    /// <summary>Seconds until they slow down, and how long that lasts.</summary>
    public float delay = 5;
    public float duration = 5;

    protected override void OnEnable()
    {
        StartRoutine(EnableCrows());
        if (slowDown)
            StartRoutine(SlowDown());
    }

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator<Wait> EnableCrows()
    {
        foreach (var crow in animators)
        {
            crow.Object.SetActive(true);
            if (overrideSpeed)
                crow.Speed = overrideSpeedVal;
            yield return Wait.Seconds(Between);
        }
    }

    private IEnumerator<Wait> SlowDown()
    {
        yield return Wait.Seconds(delay);
        StartRoutine(Reset());
        yield return Wait.UntilDone(StartRoutine(SetSlow(true)));
    }

    private IEnumerator<Wait> Reset()
    {
        yield return Wait.Seconds(duration);
        yield return Wait.UntilDone(StartRoutine(SetSlow(false)));
    }

    private IEnumerator<Wait> SetSlow(bool state)
    {
        foreach (var crow in animators)
        {
            crow.SetSwitch("Slow", state);
            yield return Wait.Seconds(Between);
        }
    }
}
