namespace Velorn.Game.Gadgets;

/// <summary>
/// A train that leaves when both of its plates are down. If the last weight was placed inside, the player rides along; otherwise
/// the train leaves without him and returns, with the cubes back in their places.
/// </summary>
public sealed partial class SubwayKinematicController : Component
{
    private const float Departs = 2.5f, RideBegins = 3, Ride = 14, Away = 8, BackWords = 12;

    /// <summary>Has the clips "SubwayLeave" and "SubwayArrive".</summary>
    public ClipPlayer? subwayAnim;

    public SceneObject? cube1, cube2;

    /// <summary>Keeps cubes away from where the train stood.</summary>
    public SceneObject? failCube;

    /// <summary>The plate on the platform, and the one in the train.</summary>
    public BlocSwitchScript? staticBlocSwitch, movingBlocSwitch;

    public TeleporterController? teleporter1, teleporter2;
    public SceneObject? killzoneCubeBehindTP;

    /// <summary>Where the player waits during the ride, and where he arrives.</summary>
    public SceneObject? playerTempPos, playerFinalPos;

    public SceneObject? subwayLeaveCamAnim;
    public SceneObject[] destroyOnSuccess = [];
    public SceneObject[] disableLaserOnSuccess = [];
    public SceneObject? missedTrainDialog, trainBackDialog;

    /// <summary>Visible until the first departure, and until the ride has ended.</summary>
    public SceneObject? subwayInstant, exterior;

    /// <summary>The train is away.</summary>
    public bool called;

    public bool correctOrder = true;

    /// <summary>Fired when the train is back.</summary>
    public EventList onReturn = new();

    private float ArrivalTime => subwayAnim?["SubwayArrive"]?.Length ?? 0;

    public void GoodOrder()
    {
        Log.Info("Good order!");
        correctOrder = true;
    }

    public void WrongOrder()
    {
        Log.Info("Wrong order!");
        // Plates that change during the ride don't count.
        correctOrder = PlayerControl.Instance is { IsWatching: true } || called && correctOrder;
    }

    public void SubwayLeave()
    {
        if (called)
            return;
        called = true;
        subwayInstant?.SetActive(false);
        foreach (var cube in (ReadOnlySpan<SceneObject?>)[cube1, cube2])
            Hold(cube, isHeld: true);
        if (staticBlocSwitch.Exists())
        {
            if (staticBlocSwitch.currentDroppedBloc is { } left && left.Exists())
                left.Object.SetActive(false);
            staticBlocSwitch.canBeUsed = false;
            staticBlocSwitch.ForceDeactivate();
        }
        Run("SubwayLeave");
        CallLater(nameof(HideTP), Departs);
        if (correctOrder)
        {
            if (playerTempPos.Exists() && Controls.Instance is { } player)
                player.Object.Position = playerTempPos.Position;
            CallLater(nameof(SubwayCameraKinematic), RideBegins);
            return;
        }
        CallLater(nameof(BadOrderDialog), Departs);
        CallLater(nameof(SubwayComeBack), Away);
        CallLater(nameof(SubwayBackDialog), BackWords);
    }

    public void BadOrderDialog() => missedTrainDialog?.Send("Activate");

    public void SubwayBackDialog() => trainBackDialog?.Send("Activate");

    public void HideTP()
    {
        teleporter1?.Deactivate();
        teleporter2?.Deactivate();
        failCube?.SetActive(true);
    }

    public void SubwayCameraKinematic()
    {
        Log.Info("PlayerSubwayCamNOW");
        CallLater(nameof(TeleportPlayer), Ride);
        if (subwayLeaveCamAnim?.Get<KineScript>() is { } ride)
        {
            subwayLeaveCamAnim.SetActive(true);
            ride.onFinishedPlaying.Listen(ArriveNow);
            ride.PlayWithoutTP();
        }
        foreach (var one in destroyOnSuccess)
        {
            if (one.Exists())
                one.Destroy();
        }
        foreach (var one in disableLaserOnSuccess)
        {
            if (one.Exists())
                one.Get<Laser_H_Controller>()?.SwitchOff();
        }
    }

    /// <summary>Skipped: the player arrives now, and the later call is cancelled.</summary>
    private void ArriveNow()
    {
        if (!IsCallPending(nameof(TeleportPlayer)))
            return;
        CancelCalls(nameof(TeleportPlayer));
        TeleportPlayer();
    }

    public void TeleportPlayer()
    {
        exterior?.SetActive(false);
        if (playerFinalPos.Exists())
            PlayerPlace.Instance?.MoveTo(playerFinalPos);
        foreach (var one in (ReadOnlySpan<SceneObject?>)[cube1, cube2, failCube])
            one?.SetActive(false);
    }

    public void SubwayComeBack()
    {
        Log.Info("Subway come back");
        Run("SubwayArrive");
        CallLater(nameof(RespawnCubes), ArrivalTime + 0.1f);
        CallLater(nameof(DisableCubeKillZoneNow), ArrivalTime + 0.2f);
        cube1?.SetActive(false);
        cube2?.SetActive(false);
        movingBlocSwitch?.ForceDeactivate();
    }

    public void RespawnCubes()
    {
        teleporter1?.Activate();
        teleporter2?.Activate();
        foreach (var cube in (ReadOnlySpan<SceneObject?>)[cube1, cube2])
        {
            cube?.SetActive(true);
            Hold(cube, isHeld: false);
            cube?.Get<BlocScript>()?.RespawnCubeNow();
        }
        called = false;
        staticBlocSwitch?.SetCanBeUsed(true);
        // Re-enabled, so that they detect again what is inside them.
        if (failCube?.Get<BoxCollider>() is { } bars)
        {
            bars.Enabled = false;
            bars.Enabled = true;
        }
        killzoneCubeBehindTP?.SetActive(false);
        killzoneCubeBehindTP?.SetActive(true);
        onReturn.Fire();
    }

    public void DisableCubeKillZoneNow() => killzoneCubeBehindTP?.SetActive(false);

    private void Run(string clip)
    {
        subwayAnim?.Stop();
        subwayAnim?.Play(clip);
    }

    private static void Hold(SceneObject? cube, bool isHeld)
    {
        if (cube?.Get<RigidBody>() is { } body)
            (body.UsesGravity, body.IsKinematic) = (!isHeld, isHeld);
    }
}
