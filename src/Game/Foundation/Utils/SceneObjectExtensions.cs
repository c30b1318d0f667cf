namespace Velorn.Game.Foundation;

/// <summary>Delayed activation of objects.</summary>
public static class SceneObjectExtensions
{
    public static void SetActive(this SceneObject go, bool state, float delay) => go.SetActive(state, delay, false, false);

    /// <summary>A delay of 0 or less acts at once; "destroy" is ignored then.</summary>
    public static void SetActive(this SceneObject go, bool state, float delay, bool ignoreTimeScale, bool destroyAfter)
    {
        if (delay > 0)
            DelayedActivations.Add(go, state, delay, ignoreTimeScale, destroyAfter);
        else
            go.SetActive(state);
    }

    public static void InverseActiveState(this SceneObject go) => go.SetActive(!go.Active);

    /// <summary>Drops the object's earliest pending change.</summary>
    public static void CancelDelayedSetActive(this SceneObject? go) => Utils.CancelDelayedSetActive(go);
}
