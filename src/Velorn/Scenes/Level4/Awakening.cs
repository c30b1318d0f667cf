namespace Velorn.Scenes.Level4;

/// <summary>Things that wake one after the other.</summary>
internal sealed class Awakening : Device
{
    private const float Apart = 0.2f;

    public Action[] steps = [];

    public EventList hasBegun = new();

    public override void Activate()
    {
        hasBegun.Fire();
        StartRoutine(Wake());
    }

    /// <summary>Everything at once, for players who start later.</summary>
    public void Finish()
    {
        foreach (var step in steps)
            step();
    }

    private IEnumerator<Wait> Wake()
    {
        foreach (var step in steps)
        {
            yield return Wait.Seconds(Apart);
            step();
        }
    }
}
