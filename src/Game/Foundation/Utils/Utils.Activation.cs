namespace Velorn.Game.Foundation;

public sealed partial class Utils
{
    /// <summary>Drops the object's earliest pending change.</summary>
    public static void CancelDelayedSetActive(SceneObject? go)
    {
        if (go != null)
            DelayedActivations.Cancel(go);
    }

    /// <summary>A routine for whoever wants to run it.</summary>
    public static IEnumerator<Wait> setActiveIn(SceneObject go, bool state, float delay)
    {
        yield return Wait.Seconds(delay);
        go.SetActive(state);
    }
}
