namespace Velorn.Game.Devices;

/// <summary>Switches, destroys and activates a volume's objects, spread over several frames.</summary>
internal sealed class LongLists(Controls player)
{
    /// <summary>Objects handled per frame, so that the game doesn't stutter.</summary>
    private const int ObjectsPerFrame = 30;

    private readonly List<Routine> underWay = [];

    public bool AreUnderWay => underWay.Exists(routine => !routine.IsDone);

    public void Enable(SceneObject?[] objects, float delay) => Begin(WorkOff(objects, delay, isFirstAlone: true, one =>
    {
        one.SetActive(true);
        Device.TellOwnerOf(one, isThere: true);
        return false;
    }));

    public void Destroy(SceneObject?[] objects, float delay) => Begin(WorkOff(objects, delay, isFirstAlone: true, one =>
    {
        if (one.Get<BlocScript>() is { activated: true } carryable)
        {
            carryable.StartDisappear();
            return false;
        }
        Device.TellOwnerOf(one, isThere: false);
        one.Destroy();
        return false;
    }));

    public void Activate(SceneObject?[] objects, float delay, bool isDelayed, SceneObject? volume) =>
        Begin(WorkOff(objects, delay, isFirstAlone: false, one => ActivateByRecord(one, isDelayed, volume)));

    public void Stop()
    {
        foreach (var routine in underWay)
            player.StopRoutine(routine);
        underWay.Clear();
    }

    private void Begin(IEnumerator<Wait> steps)
    {
        underWay.RemoveAll(routine => routine.IsDone);
        if (player.StartRoutine(steps) is { } started)
            underWay.Add(started);
    }

    /// <param name="isFirstAlone">The first object gets a frame of its own.</param>
    /// <param name="handle">Returns true for an object that is slow to start, after which the next one waits for another frame.</param>
    private static IEnumerator<Wait> WorkOff(SceneObject?[] objects, float delay, bool isFirstAlone, Func<SceneObject, bool> handle)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        for (var i = 0; i < objects.Length; i++)
        {
            if (objects[i] is not { } one || !one.Exists())
                continue;
            if (handle(one) || i % ObjectsPerFrame == 0 && (i > 0 || isFirstAlone))
                yield return Wait.NextFrame;
        }
    }

    private static bool ActivateByRecord(SceneObject one, bool isDelayed, SceneObject? volume)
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
