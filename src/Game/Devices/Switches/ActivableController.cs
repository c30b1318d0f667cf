namespace Velorn.Game.Devices;

/// <summary>Finds the usable thing that the player looks at, shows its prompt, and forwards the key press.</summary>
public sealed class ActivableController : Component
{
    /// <summary>How far behind a carryable thing's middle the line of sight is checked, in metres.</summary>
    private const float BehindMiddle = 0.5f;

    /// <summary>The distance from the eye to a cube at the player's feet, or one step away.</summary>
    private const float ArmsLength = 2.4f;

    private const float FarthestAim = 60;

    /// <summary>Degrees down and to the right of the view, for cubes on the ground.</summary>
    private static readonly (float Down, float Right)[] below = [(10, 0), (22, 0), (22, -12), (22, 12)];

    /// <summary>Further directions to try, nearest first, so that small things need no exact aim.</summary>
    private static readonly (float Down, float Right)[] beside = [.. Ring(2.5f, 6), .. Ring(5, 10)];

    /// <summary>Seconds for which a key press waits for a prompt, and a fading prompt still counts.</summary>
    private const float Lenience = 0.25f;

    private static ActivableController? instance;

    /// <summary>The carryable thing with the prompt.</summary>
    public static BlocScript? activeCube;

    /// <summary>The switch with the prompt.</summary>
    public InterrupteurController? activeSwitchScript;

    public Controls? controlScript;
    public GUIController? guiController;

    /// <summary>The layers of usable things and of what hides them.</summary>
    public int m_layer = GameLayers.Looked;

    /// <summary>The layers that can block the line of sight. They include usable things.</summary>
    public int m_visibilityLayer = GameLayers.Looked;

    public float interactionDistance = 5;

    /// <summary>Seconds between two checks.</summary>
    public float testDelay = 0.1f;
    public float currentTestDelay = 0.1f;
    public bool canInteract = true;

    /// <summary>What had the prompt last, and the seconds since the player looked away from it and since his key press.</summary>
    private (InterrupteurController? Lever, BlocScript? Cube) left;
    private float sinceLeft = Lenience;
    private float sincePress = Lenience;

    /// <summary>The switch that the crosshair is on, where several hang close together. No other one is offered.</summary>
    private InterrupteurController? aimedAt;
    private float aimedDistance;

    /// <summary>The level's instance, or null.</summary>
    public static ActivableController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    protected override void OnStart()
    {
        activeSwitchScript = null;
        activeCube = null;
        controlScript ??= World.Find("Character/PlayerContainer/Player")?.Get<Controls>();
        guiController = World.Find("GUI")?.Get<GUIController>();
    }

    protected override void OnFrame()
    {
        Look();
        if (!controlScript.Exists())
            controlScript = Controls.Instance;
        sinceLeft += Time.Delta;
        sincePress = InputActionsSingleton.Instance.playerActions.Interact.WasPressed ? 0 : sincePress + Time.Delta;
        if (controlScript is not { inKinematic: false, inCameraTransition: false, canControl: true } || !canInteract)
            sincePress = Lenience;
        else if (sincePress < Lenience && TryToInteract(controlScript))
            sincePress = Lenience;
    }

    /// <summary>A press shortly before a prompt is ready, or while it fades, counts too.</summary>
    private bool TryToInteract(Controls player)
    {
        if (!HasAvailableInteraction() && !player.playerHasBloc && sinceLeft < Lenience)
        {
            sinceLeft = Lenience;
            if (left.Cube.Exists())
                Offer(left.Cube);
            else if (left.Lever.Exists() && left.Lever.Object.ActiveInHierarchy)
                Offer(left.Lever);
        }
        return Interact(player);
    }

    public void LockInteraction() => canInteract = false;

    public void UnlockInteraction() => canInteract = true;

    public InterrupteurController? GetActiveSwitchScript() => activeSwitchScript.Exists() ? activeSwitchScript : null;

    public bool HasAvailableInteraction() => activeSwitchScript.Exists() || activeCube.Exists();

    public void RemoveActivationIconFromCurrentObject()
    {
        // Cleared first: hiding a prompt may trigger a new check.
        var (cube, lever) = (activeCube, activeSwitchScript);
        activeCube = null;
        activeSwitchScript = null;
        if (cube != null)
            cube.RemoveActivationIcon();
        if (lever == null)
            return;
        if (!lever.laserOnly && lever.activationIcon)
            lever.RemoveActivationIcon();
        lever.activationIcon = false;
    }

    /// <summary>Names the switch in the crosshair, or none. A press that was meant for another one is forgotten.</summary>
    public void AimAt(InterrupteurController? lever, float distance)
    {
        aimedDistance = distance;
        if (lever == aimedAt)
            return;
        if (aimedAt != null)
            sincePress = Lenience;
        aimedAt = lever;
        if (lever == null)
            return;
        if (activeSwitchScript != null && activeSwitchScript != lever)
            RemoveActivationIconFromCurrentObject();
        (left, sinceLeft, currentTestDelay) = (default, Lenience, 0);
    }

    private void Look()
    {
        if (currentTestDelay > 0)
        {
            currentTestDelay -= Time.Delta;
            return;
        }
        currentTestDelay = testDelay;
        if (!controlScript.Exists() || controlScript.playerHasBloc)
            return;
        if (!controlScript.gameCamera.Exists() || controlScript.inKinematic || controlScript.inMiniGame
            || controlScript.inCameraTransition)
        {
            RemoveActivationIconFromCurrentObject();
            return;
        }
        if (aimedAt.Exists() && aimedAt.Object.ActiveInHierarchy)
        {
            if (aimedDistance <= interactionDistance)
                Offer(aimedAt);
            else
                LookAway();
            return;
        }
        var eye = controlScript.gameCamera;
        if (World.Physics.RayCast(eye.Position, eye.Forward, interactionDistance, out var hit, m_layer) && Offer(hit.Object, eye.Position))
            return;
        // When the player aims at something far away, things beside his line of sight don't count.
        if (World.Physics.RayCast(eye.Position, eye.Forward, FarthestAim, out var far, m_layer) && Resolve(far.Object) is ({ canBeUsed: true }, _, _))
        {
            LookAway();
            return;
        }
        var (lever, cube) = FindBeside(eye);
        if (lever != null)
            Offer(lever);
        else if ((cube ?? FindBelow(eye)) is { } near)
            Offer(near);
        else
            LookAway();
    }

    private void LookAway()
    {
        if (activeCube != null || activeSwitchScript is { activationIcon: true })
            (left, sinceLeft) = ((activeSwitchScript, activeCube), 0);
        RemoveActivationIconFromCurrentObject();
    }

    /// <summary>Prefers what already has the prompt, until the view has clearly left it.</summary>
    private (InterrupteurController?, BlocScript?) FindBeside(SceneObject eye)
    {
        (InterrupteurController?, BlocScript?) first = default;
        foreach (var (down, right) in beside)
        {
            var way = Vector3.Transform(Vector3.UnitZ, eye.Rotation * Angles.FromEuler(down, right, 0));
            if (!World.Physics.RayCast(eye.Position, way, interactionDistance, out var hit, m_layer))
                continue;
            var (lever, cube) = FindUsable(hit.Object, eye.Position);
            if (cube is { canBeUsed: true } && cube == activeCube || lever is { activationIcon: true } && lever == activeSwitchScript)
                return (lever, cube);
            if (first == default && (cube is { canBeUsed: true } || lever is { canBeUsed: true, laserOnly: false }))
                first = (lever, cube);
        }
        return first;
    }

    private static IEnumerable<(float, float)> Ring(float degrees, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / count);
            yield return (degrees * cos, degrees * sin);
        }
    }

    /// <summary>A cube that was just put down is below the view but can be picked up again.</summary>
    private BlocScript? FindBelow(SceneObject eye)
    {
        foreach (var (down, right) in below)
        {
            var way = Vector3.Transform(Vector3.UnitZ, eye.Rotation * Angles.FromEuler(down, right, 0));
            if (World.Physics.RayCast(eye.Position, way, ArmsLength, out var hit, m_layer)
                && Resolve(hit.Object) is (null, { isPowerCore: false, isTablet: false } cube, null) && IsInView(cube, eye.Position))
                return cube;
        }
        return null;
    }

    /// <returns>Whether something usable was found.</returns>
    private bool Offer(SceneObject seen, Vector3 eye)
    {
        var (lever, cube) = FindUsable(seen, eye);
        if (cube != null)
            Offer(cube);
        else if (lever != null)
            Offer(lever);
        return cube != null || lever != null;
    }

    /// <summary>Carryable things have priority over switches.</summary>
    private (InterrupteurController?, BlocScript?) FindUsable(SceneObject seen, Vector3 eye)
    {
        var (lever, cube, slot) = Resolve(seen);
        if (cube != null && !IsInView(cube, eye))
            cube = null;
        if (slot is { isLocked: false } && slot.m_activePowerCore.Exists())
            cube = slot.m_activePowerCore;

        return cube != null ? (null, cube) : (lever != null && IsInView(lever, eye) ? lever : null, null);
    }

    /// <summary>The switch, carryable thing or slot that an object belongs to.</summary>
    internal static (InterrupteurController?, BlocScript?, PowerCoreController?) Resolve(SceneObject seen)
    {
        var (lever, cube) = (seen.Get<InterrupteurController>(), seen.Get<BlocScript>());
        if (lever != null || cube != null || seen.Parent is not { } parent)
            return (lever, cube, null);
        if (seen.Name.Contains("Occluder") || seen.Name.Contains("Approach") || seen.Name.Contains("Proximity"))
            return default;
        return parent.Tag switch
        {
            "Bloc" => (null, parent.Get<BlocScript>(), null),
            "PowerCoreSlot" => (null, null, parent.Get<PowerCoreController>()),
            _ => (parent.Get<InterrupteurController>(), null, null),
        };
    }

    private bool IsInView(InterrupteurController lever, Vector3 eye)
    {
        var name = lever.Object.Name;
        if (lever.isUsedFromAllSides || lever.requiresBlowTorch || name == "BlowTorch" || name.Contains("Cuttable") || name.Contains("Generator")
            || name.Contains("Pupitre"))
            return true;
        return World.Physics.LineCast(eye, lever.Object.Position, out var hit, m_visibilityLayer, hitTriggers: false)
            && (hit.Object == lever.Object || hit.Object.Parent == lever.Object);
    }

    private bool IsInView(BlocScript cube, Vector3 eye)
    {
        var middle = cube.Object.Position;
        var behind = middle + Vector3.Normalize(middle - eye) * BehindMiddle;
        return World.Physics.LineCast(eye, behind, out var hit, m_visibilityLayer, hitTriggers: false) && hit.Object == cube.Object;
    }

    private void Offer(BlocScript cube)
    {
        if (activeCube != null && activeCube != cube || activeSwitchScript != null)
            RemoveActivationIconFromCurrentObject();
        if (cube.activationIcon || activeCube != null || !cube.canBeUsed || cube.m_isDisappearing)
            return;
        cube.ShowActivationIcon();
        activeCube = cube;
    }

    private void Offer(InterrupteurController lever)
    {
        if (activeSwitchScript != null && activeSwitchScript != lever || activeCube != null)
            RemoveActivationIconFromCurrentObject();
        activeSwitchScript = lever;
        if (!lever.activationIcon && lever.canBeUsed && !lever.laserOnly)
            lever.ShowActivationIcon();
    }

    /// <returns>Whether there was something to use.</returns>
    private bool Interact(Controls player)
    {
        if (activeSwitchScript is { activationIcon: true, busy: false, laserOnly: false } lever && lever.Exists())
        {
            lever.Object.Send(nameof(InterrupteurController.FingerHit));
            activeSwitchScript = null;
            activeCube = null;
            return true;
        }
        if (!activeCube.Exists())
            return false;
        Interact(player, activeCube);
        return true;
    }

    internal void Interact(Controls player, BlocScript cube)
    {
        var fitsSlots = cube.isPowerCore || cube.isTablet;
        if (fitsSlots && cube.activated)
            HandController.Instance?.CheckCollision(cube);
        if (cube.inTransition)
        {
            if (fitsSlots && cube.activated && cube.m_targetPowerCore != null)
                cube.autoInsertOnNextCoreArrival = true;
            return;
        }
        if (!cube.m_validPosition)
        {
            InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.CantDropHere,
                InGameUIManager.NotificationColor.Red, 0, 1, ignoreTimeScale: true);
            return;
        }
        var carried = player.playerHasBloc;
        cube.Object.Send(nameof(BlocScript.FingerHit));
        foreach (var lesson in (ReadOnlySpan<string>)["Bloc", "Bloc2"])
        {
            if (guiController?.IsActiveTutorial(lesson) == true && (lesson == "Bloc" || !player.playerHasBloc))
                player.RemoveTutorialNow(lesson);
        }
        if (carried)
            activeCube = null;
    }
}
