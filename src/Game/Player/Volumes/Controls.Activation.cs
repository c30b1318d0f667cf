namespace Velorn.Game.Player;

/// <summary>The long lists of objects that a trigger record switches, destroys and activates over several frames.</summary>
public sealed partial class Controls
{
    /// <summary>Objects handled in one frame, so that no volume makes the game stutter.</summary>
    private const int ObjectsPerFrame = 30;

    internal readonly List<Routine> destroyAsyncRoutines = [];
    internal readonly List<Routine> enableAsyncRoutines = [];
    internal readonly List<Routine> activateAsyncRoutines = [];
    internal int asyncDestroyOpRunning;
    internal int asyncEnableOpRunning;
    internal int asyncActivateOpRunning;

    public void EnableObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay)
    {
        asyncEnableOpRunning++;
        Keep(enableAsyncRoutines, StartRoutine(EnableObjects(objects, _useDelay ? _generalDelay : 0)));
    }

    public void DestroyObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay)
    {
        asyncDestroyOpRunning++;
        Keep(destroyAsyncRoutines, StartRoutine(DestroyObjects(objects, _useDelay ? _generalDelay : 0)));
    }

    public void ActivateObjectsAsync(SceneObject?[] objects, float _generalDelay, bool _useDelay,
        TriggerScript? triggerScript, SceneObject? collidedObject)
    {
        asyncActivateOpRunning++;
        Keep(activateAsyncRoutines,
            StartRoutine(ActivateObjects(objects, _useDelay ? _generalDelay : 0, _useDelay, collidedObject)));
    }

    public bool HasAsyncLevelOperationRunning() =>
        destroyAsyncRoutines.Count > 0 && asyncDestroyOpRunning > 0
        || enableAsyncRoutines.Count > 0 && asyncEnableOpRunning > 0
        || activateAsyncRoutines.Count > 0 && asyncActivateOpRunning > 0
        || skippingCutsceneRoutine is { IsDone: false };

    public void StopAllDelayedTriggerRoutines()
    {
        foreach (var routine in destroyAsyncRoutines.Concat(enableAsyncRoutines).Concat(activateAsyncRoutines))
            StopRoutine(routine);
        destroyAsyncRoutines.Clear();
        enableAsyncRoutines.Clear();
        activateAsyncRoutines.Clear();
        asyncDestroyOpRunning = asyncEnableOpRunning = asyncActivateOpRunning = 0;
    }

    private static void Keep(List<Routine> routines, Routine? started)
    {
        if (started != null)
            routines.Add(started);
    }

    private IEnumerator<Wait> EnableObjects(SceneObject?[] objects, float delay)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        for (var i = 0; i < objects.Length; i++)
        {
            if (objects[i] is not { } one || !one.Exists())
                continue;
            one.SetActive(true);
            Device.TellOwnerOf(one, isThere: true);
            if (i % ObjectsPerFrame == 0)
                yield return Wait.NextFrame;
        }
        asyncEnableOpRunning--;
    }

    private IEnumerator<Wait> DestroyObjects(SceneObject?[] objects, float delay)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        for (var i = 0; i < objects.Length; i++)
        {
            if (objects[i] is not { } one || !one.Exists())
                continue;
            if (one.Get<BlocScript>() is { activated: true } carryable)
            {
                carryable.StartDisappear();
            }
            else
            {
                Device.TellOwnerOf(one, isThere: false);
                one.Destroy();
            }
            if (i % ObjectsPerFrame == 0)
                yield return Wait.NextFrame;
        }
        asyncDestroyOpRunning--;
    }

    private IEnumerator<Wait> ActivateObjects(SceneObject?[] objects, float delay, bool isDelayed, SceneObject? volume)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        for (var i = 0; i < objects.Length; i++)
        {
            if (objects[i] is not { } one || !one.Exists())
                continue;
            // What costs much when it starts gets a frame of its own.
            var needsFrame = ActivateByRecord(one, isDelayed, volume);
            if (needsFrame || i > 0 && i % ObjectsPerFrame == 0)
                yield return Wait.NextFrame;
        }
        asyncActivateOpRunning--;
    }

    private bool ActivateByRecord(SceneObject one, bool isDelayed, SceneObject? volume)
    {
        if (one.Tag is "AmmoPack" or "Tutorial")
        {
            one.InverseActiveState();
            return false;
        }
        if (Device.Of(one) is { } device)
        {
            var needsFrame = device.DriveByRecord(volume, isDelayed);
            Device.TellOwnerOf(one, isThere: true);
            return needsFrame;
        }

        Device.WakeByRecord(one, isDelayed);
        var portal = one.Get<OcclusionPortal>();
        if (portal != null)
        {
            one.SetActive(true);
            portal.IsOpen = !portal.IsOpen;
        }
        Device.TellOwnerOf(one, isThere: true);
        return portal != null;
    }
}
