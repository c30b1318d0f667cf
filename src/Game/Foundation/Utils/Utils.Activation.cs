namespace Velorn.Game.Foundation;

public sealed partial class Utils
{
    /// <summary>Drops the object's earliest pending change.</summary>
    public static void CancelDelayedSetActive(SceneObject? go)
    {
        if (go != null)
            DelayedActivations.Cancel(go);
    }
}
