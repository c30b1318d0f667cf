namespace Velorn.Game.Devices;

/// <summary>
/// Casts the rays of the lasers that were added to it, spread over several threads. This only pays for hundreds of lasers, so
/// all others cast their own.
/// </summary>
public sealed class LasersManager : Component
{
    private static readonly List<Laser_H_Controller> allActiveLasers = [];

    public static int activeLasersCount => allActiveLasers.Count;

    public static void AddActiveLaser(Laser_H_Controller newLaserToAdd)
    {
        if (!newLaserToAdd.isCastTogether)
            allActiveLasers.Add(newLaserToAdd);
        newLaserToAdd.isCastTogether = true;
    }

    public static void RemoveLaser(Laser_H_Controller p)
    {
        allActiveLasers.Remove(p);
        p.isCastTogether = false;
    }

    protected override void OnFrame()
    {
        if (PlayerControl.Instance is { IsPaused: false })
            RequestRaycastCommand();
    }

    protected override void OnDestroy()
    {
        foreach (var laser in allActiveLasers.ToArray())
            RemoveLaser(laser);
    }

    public void RequestRaycastCommand()
    {
        allActiveLasers.RemoveAll(static laser => !laser.Exists());
        Laser_H_Controller[] batch = [.. allActiveLasers.Where(static laser => laser.IsShining)];
        if (batch.Length == 0)
            return;
        foreach (var laser in batch)
            laser.Aim();
        var results = new CastHit[batch.Length];
        // The first ray also brings the colliders up to date, which only one thread may do.
        results[0] = batch[0].CastRay();
        Parallel.For(1, batch.Length, i => results[i] = batch[i].CastRay());
        for (var i = 0; i < batch.Length; i++)
        {
            // One laser's hit may switch off or remove another.
            if (batch[i] is { isCastTogether: true, IsShining: true } laser)
                laser.OnBatchedRayCastReceived(results[i]);
        }
    }
}
