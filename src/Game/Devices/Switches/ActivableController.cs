namespace Velorn.Game.Devices;

/// <summary>Finds the usable thing that the player looks at, shows its prompt, and forwards the key press.</summary>
public sealed partial class ActivableController : Component
{
    private const float FarthestAim = 60;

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

    /// <summary>How far from the eye the switch with the prompt was when it was found last, and how many degrees from the view's middle.</summary>
    private (float Distance, float Aside) offeredAt;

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
        var isPressed = InputActionsSingleton.Instance.playerActions.Interact.WasPressed;
        // A press is meant for what he looks at now, and not at the last check.
        if (isPressed)
            currentTestDelay = 0;
        Look();
        if (!controlScript.Exists())
            controlScript = Controls.Instance;
        sinceLeft += Time.Delta;
        sincePress = isPressed ? 0 : sincePress + Time.Delta;
        if (controlScript is not { control.IsWatching: false, control.MayAct: true } || !canInteract)
            sincePress = Lenience;
        else if (sincePress < Lenience && TryToInteract(controlScript))
            sincePress = Lenience;
    }

    /// <summary>A press shortly before a prompt is ready, or while it fades, counts too.</summary>
    private bool TryToInteract(Controls player)
    {
        if (!HasAvailableInteraction() && !player.belongings.HoldsCube && sinceLeft < Lenience)
        {
            sinceLeft = Lenience;
            if (AimsAtAnotherFarAway(player.view.Head))
                return false;
            if (left.Cube.Exists() && IsInPicture(left.Cube))
                Offer(left.Cube);
            else if (left.Lever.Exists() && left.Lever.Object.ActiveInHierarchy)
                Offer(left.Lever);
        }
        return Interact(player);
    }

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
        if (!controlScript.Exists())
            return;
        var book = controlScript.belongings.Cube is { isBook: true, activated: true } held ? held : null;
        if (controlScript.belongings.HoldsCube && book == null)
            return;
        if (!controlScript.view.Head.Exists() || controlScript.control.IsInCinematic || controlScript.control.IsInMiniGame
            || controlScript.control.IsInCameraFlight)
        {
            RemoveActivationIconFromCurrentObject();
            return;
        }
        if (book != null)
        {
            LookPast(book, controlScript.view.Head);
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
        var eye = controlScript.view.Head;
        if (World.Physics.RayCast(eye.Position, eye.Forward, interactionDistance, out var hit, m_layer)
            && (OfferBehindMargin(hit, eye) || Offer(hit, eye.Position)))
            return;
        // When the player aims at something far away, things beside his line of sight don't count.
        if (World.Physics.RayCast(eye.Position, eye.Forward, FarthestAim, out var far, m_layer) && Resolve(far.Object) is ({ canBeUsed: true } aimed, _, _))
        {
            if (far.Distance <= aimed.reach)
                Offer(aimed);
            else
                LookAway();
            return;
        }
        var (lever, cube) = FindBeside(eye);
        if (lever != null)
            Offer(lever);
        else if ((cube ?? FindBelow(eye, below)) is { } near)
            Offer(near);
        else if (FindAtHand(eye) is { } stand)
            Offer(stand);
        else if ((FindBelow(eye, atFeet) ?? FindInView(eye)) is { } other)
            Offer(other);
        else if (FindDead(eye) is { } dead)
            Offer(dead);
        else if (!IsStillOffered(eye))
            LookAway();
    }

    /// <summary>One plays by what stands in a book, with it in hand. A press that is meant for nothing else puts it down.</summary>
    private void LookPast(BlocScript book, SceneObject eye)
    {
        var lever = World.Physics.RayCast(eye.Position, eye.Forward, interactionDistance, out var hit, m_layer) ? FindUsable(hit, eye.Position).Item1 : null;
        if ((lever ?? FindBeside(eye).Item1) is { canBeUsed: true, laserOnly: false } meant)
        {
            Offer(meant);
            return;
        }
        if (activeSwitchScript != null)
            RemoveActivationIconFromCurrentObject();
        activeCube = book;
    }

    private void LookAway()
    {
        if (activeCube != null || activeSwitchScript is { activationIcon: true })
            (left, sinceLeft) = ((activeSwitchScript, activeCube), 0);
        RemoveActivationIconFromCurrentObject();
    }

    /// <returns>Whether something usable was found.</returns>
    private bool Offer(CastHit seen, Vector3 eye)
    {
        var (lever, cube) = FindUsable(seen, eye);
        if (cube != null)
            Offer(cube);
        else if (lever != null)
            Offer(lever);
        return cube != null || lever != null;
    }

    /// <summary>
    /// The margin in which it is enough to aim near a carryable thing reaches over what stands beside or behind it. The crosshair on
    /// that one means that one.
    /// </summary>
    private bool OfferBehindMargin(CastHit seen, SceneObject eye) =>
        seen.Collider.IsTrigger && Resolve(seen.Object) is (null, { }, null)
        && World.Physics.RayCast(eye.Position, eye.Forward, interactionDistance, out var hit, m_layer, hitTriggers: false)
        && Resolve(hit.Object) is ({ canBeUsed: true, laserOnly: false }, null, null) or (null, { canBeUsed: true }, null)
        && Offer(hit, eye.Position);

    private void Offer(BlocScript cube)
    {
        if (activeCube != null && activeCube != cube || activeSwitchScript != null)
            RemoveActivationIconFromCurrentObject();
        if (cube.activationIcon || activeCube != null || !cube.canBeUsed || cube.m_isDisappearing)
            return;
        cube.ShowActivationIcon();
        // One that is just coming back is offered as soon as it is there.
        if (cube.activationIcon)
            activeCube = cube;
    }

    private void Offer(InterrupteurController lever)
    {
        if (activeSwitchScript != null && activeSwitchScript != lever || activeCube != null)
            RemoveActivationIconFromCurrentObject();
        activeSwitchScript = lever;
        if (controlScript?.view.Head is { } eye)
            offeredAt = PlaceOf(lever, eye);
        if (!lever.activationIcon && (lever.canBeUsed || lever.AnswersInVain) && !lever.laserOnly)
            lever.ShowActivationIcon();
    }

    /// <returns>Whether there was something to use.</returns>
    private bool Interact(Controls player)
    {
        if (activeSwitchScript is { activationIcon: true, busy: false, laserOnly: false } lever && lever.Exists())
        {
            // One that does not work yet can be tried again at once.
            var isOver = !lever.AnswersInVain;
            lever.Object.Send(nameof(InterrupteurController.FingerHit));
            if (isOver)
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
            // Too close to a wall to put it down, but perhaps not to a slot in that wall.
            if (!cube.ReachForSlot())
                InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.CantDropHere,
                    InGameUIManager.NotificationColor.Red, 0, 1, ignoreTimeScale: true);
            return;
        }
        // A finger may take what he does not look at.
        if (!cube.activationIcon && !player.belongings.HoldsCube)
            Offer(cube);
        var carried = player.belongings.HoldsCube;
        cube.Object.Send(nameof(BlocScript.FingerHit));
        foreach (var lesson in (ReadOnlySpan<string>)["Bloc", "Bloc2"])
        {
            if (guiController?.IsActiveTutorial(lesson) == true && (lesson == "Bloc" || !player.belongings.HoldsCube))
                player.lessons.End(lesson);
        }
        if (carried)
            activeCube = null;
    }
}
