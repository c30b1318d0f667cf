namespace Velorn.Scenes.Level2;

/// <summary>
/// The current on which a wet floor, its governor and the door behind it live. It never comes back under somebody's feet: as long as he is
/// in the water, only its edge glows and the governor runs up, and the rest waits for him.
/// </summary>
internal sealed class SharedCurrent : Device
{
    /// <summary>Seconds for which the door still stands open without it: one sees the floor go out, and then the door.</summary>
    private const float DoorHolds = 0.9f;

    /// <summary>Doors settle as late as this after a level's start.</summary>
    private const float Settled = 0.25f;

    public ElectrifiedGroundController floor = null!;
    public PorteScript door = null!;
    public Governor governor = null!;

    /// <summary>The lamps along the water's edge.</summary>
    public SceneObject edge = null!;

    /// <summary>The water and the air above it, in this object's axes.</summary>
    public Bounds water;

    public EventList onGone = new();

    private bool isOn = true;

    public override void Activate() => Switch(!isOn);

    public override void DriveBySwitch(InterrupteurController by, bool on) => Switch(on);

    /// <summary>For whoever starts later: as it is long after that.</summary>
    public void Leave(bool isOn)
    {
        this.isOn = isOn;
        edge.SetActive(isOn);
        floor.Object.SetActive(isOn);
        governor.Leave(isOn);
        SettleDoor();
    }

    protected override void OnStart() => CallLater(nameof(SettleDoor), Settled);

    protected override void OnFrame()
    {
        if (!isOn || floor.GetState() || Controls.Instance is { } player && water.Contains(Object.ToLocal(player.Object.Position)))
            return;
        floor.Object.SetActive(true);
        door.Open();
    }

    private void Switch(bool isOn)
    {
        if (this.isOn == isOn)
            return;
        this.isOn = isOn;
        edge.SetActive(isOn);
        governor.Drive(isOn);
        CancelCalls(nameof(ShutDoor));
        if (isOn)
            return;
        floor.Object.SetActive(false);
        CallLater(nameof(ShutDoor), DoorHolds);
        onGone.Fire();
    }

    private void ShutDoor() => door.Close();

    private void SettleDoor()
    {
        if (isOn)
            door.OpenInstant();
        else
            door.CloseInstant();
    }
}
