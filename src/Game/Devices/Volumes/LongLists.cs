namespace Velorn.Game.Devices;

/// <summary>Switches, destroys and activates a volume's objects, spread over several frames.</summary>
internal sealed class LongLists(Controls player)
{
    /// <summary>Objects handled per frame, so that the game doesn't stutter.</summary>
    private const int ObjectsPerFrame = 30;

    private readonly List<Routine> underWay = [];

    public bool AreUnderWay => underWay.Exists(routine => !routine.IsDone);

    public void Enable(SceneObject?[] objects, float delay) => Begin(EnableObjects(objects, delay));

    public void Destroy(SceneObject?[] objects, float delay) => Begin(DestroyObjects(objects, delay));

    public void Activate(SceneObject?[] objects, float delay, bool isDelayed, SceneObject? volume) =>
        Begin(ActivateObjects(objects, delay, isDelayed, volume));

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
    }

    private IEnumerator<Wait> ActivateObjects(SceneObject?[] objects, float delay, bool isDelayed, SceneObject? volume)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        for (var i = 0; i < objects.Length; i++)
        {
            if (objects[i] is not { } one || !one.Exists())
                continue;
            // Objects that are slow to start get a frame of their own.
            var needsFrame = ActivateByRecord(one, isDelayed, volume);
            if (needsFrame || i > 0 && i % ObjectsPerFrame == 0)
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
