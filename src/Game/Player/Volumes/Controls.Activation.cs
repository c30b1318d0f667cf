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

    internal ScieScript? scieToActivateScript;
    internal PorteScript? porteToActivateScript;
    internal Laser_H_Controller? laserToActivateScript;
    internal SceneObject? platformToActivate;
    internal SceneObject? kineToActivate;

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
            TellParentOfTrigger(one, "OnTriggerActivated");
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
                TellParentOfTrigger(one, "OnTriggerDeactivated");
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
            var needsFrame = ActivateByTag(one, isDelayed, volume);
            if (needsFrame || i > 0 && i % ObjectsPerFrame == 0)
                yield return Wait.NextFrame;
        }
        asyncActivateOpRunning--;
    }

    private bool ActivateByTag(SceneObject one, bool isDelayed, SceneObject? volume)
    {
        switch (one.Tag)
        {
            case "Scie":
                scieToActivateScript = one.Get<ScieScript>();
                scieToActivateScript?.Activate();
                return false;
            case "Porte":
                porteToActivateScript = one.Get<PorteScript>();
                porteToActivateScript?.Activate();
                return true;
            case "Laser":
                return ActivateLaser(one);
            case "MovingPlatform":
                platformToActivate = one;
                one.Get<MovingPlatformController>()?.Activate();
                return false;
            case "AmmoPack" or "Tutorial":
                one.InverseActiveState();
                return false;
            case "Objective":
                one.Get<ObjectiveController>()?.Activate();
                return false;
            case "Kinematic":
                ActivateCinematic(one);
                return false;
            case "Bridge":
                one.SetActive(true);
                one.Get<BridgeController>()?.Activate();
                volume?.SetActive(false);
                return false;
            default:
                return ActivateAnything(one, isDelayed);
        }
    }

    private bool ActivateLaser(SceneObject one)
    {
        one.SetActive(true);
        if (one.Get<Laser_H_Controller>() is not { } laser)
        {
            one.Get<LightLaserController>()?.Activate();
            return false;
        }
        laserToActivateScript = laser;
        laser.Activate();
        return !laser.movingLaser && laser.constant || !laser.activated;
    }

    private void ActivateCinematic(SceneObject one)
    {
        kineToActivate = one;
        if (one.Get<KineScript>() is not { } cinematic)
            return;
        cinematic.CheckSavedState();
        if ((cinematic.playOnce || cinematic.playOncePerGame) && cinematic.GetPlayed())
        {
            if (cinematic.playOncePerGame)
                return;
            // Seen before: what it did to the level happens at once, without it.
            for (var step = 0; step < cinematic.kineEvents.Length; step++)
            {
                if (cinematic.kineEvents[step].Exists())
                    InterrupteurController.AskForKineEvent(cinematic, step, cinematic.kineEvents[step], 0, false, false);
            }
        }
        else if (!inKinematic)
        {
            if (!OptionsController.disableCutscenes || !cinematic.skippable)
                StandStill();
            PlayKinematic(one);
            cinematic.Play();
            cinematic.SetPlayed(true);
        }
    }

    private static bool ActivateAnything(SceneObject one, bool isDelayed)
    {
        var animation = one.Get<PlayAnimation>();
        if (isDelayed)
            one.SetActive(true);
        else if (animation != null)
            animation.Activate();
        else
            one.InverseActiveState();

        var needsFrame = false;
        if (one.Get<ScreenController>() is { } screen)
        {
            screen.Activate();
        }
        else if (one.Get<PlayDialog>() is { } dialog)
        {
            one.SetActive(true);
            dialog.Activate();
            needsFrame = true;
        }
        else if (one.Get<PlayKinematic>() is { } cinematic)
        {
            one.SetActive(true);
            cinematic.Activate();
        }
        else if (one.Get<OcclusionPortal>() is { } portal)
        {
            one.SetActive(true);
            if (animation == null)
                portal.IsOpen = !portal.IsOpen;
            needsFrame = true;
        }
        else if (one.Get<PlaceObjectOnEnter>() is { } place)
        {
            place.Activate();
        }
        else
        {
            one.Get<DialogController>()?.Activate();
        }
        TellParentOfTrigger(one, "OnTriggerActivated");
        return needsFrame;
    }
}
