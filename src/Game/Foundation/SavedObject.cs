namespace Velorn.Game.Foundation;

/// <summary>
/// Marks an object for quick saving, with what of it has a state. Quick saves are switched off in this edition;
/// scenes keep the marks.
/// </summary>
public sealed class SavedObject : Component
{
    public string savedObjectID = "";
    public bool hasBeenSaved;
    public bool isObjectType = true;
    public ISavedObject? saveInterface;

    public InterrupteurController? switchToSave;
    public PorteScript? doorToSave;
    public Laser_H_Controller? laserToSave;
    public ScieScript? sawToSave;
    public TriggerScript? triggerToSave;
    public CheckpointController? checkpointToSave;
    public MovingPlatformController? movingPlatformToSave;
    public BlocScript? blocToSave;
    public ScreenController? screenToSave;
    public LabelIRL? labelIRLToSave;
    public BlocSwitchScript? blocSwitchToSave;
    public BridgeController? bridgeToSave;
    public Ammo? ammoToSave;
    public Health? healthToSave;
    public ColorPack? colorPackToSave;
    public RealtimeCeilingLight? lightToSave;
    public PowerCoreController? powerCoreSlotToSave;
    public KineScript? kineScriptToSave;
    public KeycodeController? keycodeToSave;
    public ClipPlayer? animToSave;
    public PlayAnimation? playAnimToSave;
    public KillPlaneController? killPlaneToSave;
    public BreakableWindowController? breakableWindowToSave;
    public DestructibleWall? breakableWallToSave;
    public LaserCameraController? laserCameraToSave;
    public OcclusionPortal? occlusionPortalToSave;
    public ElectrifiedGroundController? electrifiedGroundToSave;
    public TimerScript? timerToSave;
    public ComputerInterfaceController? computerInterfaceToSave;
    public AppearSmoothlyAdvanced? appearSmoothlyToSave;
    public RotatingCubeController? rotatingCubeToSave;
    public GeneratorController? generatorToSave;
    public GeneratorGroupController? generatorGroupToSave;
    public PowerCoreSlotsGroup? powerCoreSlotGroupToSave;
    public BlocSwitchGroup? blocSwitchGroupToSave;
    public ObjectiveController? objectiveToSave;
    public MaterialSwitchController? materialSwitchControllerToSave;
    public SequenceSwitchController? sequencerToSave;
    public RetractableWallGroup? retractableWallGroupToSave;
    public SolarPanel? solarPanelToSave;
    public SolarPanelChecker? solarCheckerToSave;
    public SolarPanelGroupController? solarPanelGroupToSave;
    public FlameTrapController? flameTrapToSave;
    public LightLaserController? lightLaserToSave;
    public ReflectionProbeController? reflectionProbeToSave;
    public DisolveOnEnable? dissolveToSave;
    public MeshSwapController? meshSwitchControllerToSave;
    public LevelManager? levelManagerToSave;
}
