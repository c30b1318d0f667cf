namespace Velorn.Game.Devices;

/// <summary>What a switch activates when it goes on or off. Fields are in the order of execution.</summary>
public sealed partial class InterrupteurController
{
    /// <summary>Scenes hide these until a switch drives them. They are shown first, as what is hidden does nothing.</summary>
    private static readonly HashSet<string> hiddenTargets = ["BlowTorch", "TrapCut1", "CutTrap2_Mesh", "CutTrap3_Mesh", "BlowTorchUse1", "EnableCosmosRoom"];

    public EventList m_onActivate = new();
    public EventList m_onDeactivate = new();

    /// <summary>Pressed by hand before it works.</summary>
    public EventList onPressedInVain = new();

    /// <summary>Sent at once, in this order. Their delays are ignored.</summary>
    public Messenger[] messagesOnActivate = [];
    public Messenger[] messagesOnDeactivate = [];

    /// <summary>Dialog lines for switching on, with a delay in seconds.</summary>
    public string[] dialogToActivate = [];
    public bool dialogsCanRepeat;
    public float dialogTimeStart;

    /// <summary>Active while the switch is on.</summary>
    public SceneObject[] objectsToEnableOnly = [];

    /// <summary>The objects above stay active when it goes off.</summary>
    public bool m_alwaysEnable;

    public SceneObject[] objectsToDestroy = [];
    public SceneObject[] doorsToClose = [];

    /// <summary>Devices are activated; other objects are enabled or disabled.</summary>
    public SceneObject[] objectsToActivate = [];

    /// <summary>These switches toggle between usable and unusable.</summary>
    public SceneObject[] toggleCanBeUsed = [];

    public void ActivateSwitch()
    {
        var vanishes = destroyOnUse;
        FindMesh();
        if (isLightLaserSwitch)
            PlayTurnOnAnimation();
        if (!IsKeypad)
        {
            if (IsDesk)
                SetCanBeUsed(false);
            else if (!KeepsLook)
                SetOnMaterials();
        }
        m_onActivate.Fire();
        SendAll(messagesOnActivate);
        activated = true;
        if (dialogToActivate.Length > 0)
        {
            if (dialogTimeStart > 0)
                CallLater(nameof(PlayDialogNow), dialogTimeStart);
            else
                PlayDialogNow();
        }
        Device.Enable(objectsToEnableOnly, isThere: true);
        Device.Destroy(objectsToDestroy);
        CloseDoors();
        DriveTargets(true);
        Lessons.Instance?.End("FirstGunSwitch");
        CoolDown();
        ToggleOthers();
        Finish(vanishes);
    }

    public void DeactivateSwitch()
    {
        FindMesh();
        if (isLightLaserSwitch)
            PlayTurnOffAnimation();
        if (!IsKeypad)
        {
            if (IsDesk)
                ShowDeskButtons(false);
            else if (!KeepsLook)
                SetOffMaterials();
        }
        m_onDeactivate.Fire();
        SendAll(messagesOnDeactivate);
        activated = false;
        Device.Enable(objectsToEnableOnly, isThere: m_alwaysEnable);
        Device.Destroy(objectsToDestroy);
        ToggleOthers();
        CloseDoors();
        if (objectsToActivate.Length > 0)
        {
            WearOut();
            DriveTargets(false);
        }
        CoolDown();
        Finish(destroyOnUse);
    }

    public void PlayDialogNow() =>
        InGameUIManager.Instance.PlayDialog(dialogToActivate, canRepeat: dialogsCanRepeat);

    /// <summary>Disabled until the lift has arrived.</summary>
    internal void WaitForLift()
    {
        canBeUsed = false;
        SetInteractionOccluderState(false);
        CallLater(nameof(DeactivateIconNow), 0.5f);
    }

    private static void SendAll(Messenger[] messages)
    {
        foreach (var message in messages)
            message.Send();
    }

    private void CloseDoors()
    {
        foreach (var one in doorsToClose)
        {
            if (one.Exists() && one.Get<PorteScript>() is { open: true } door)
                door.Activate();
        }
    }

    private void ToggleOthers()
    {
        foreach (var one in toggleCanBeUsed)
        {
            if (one.Exists())
                one.Get<InterrupteurController>()?.InvertUsableState();
        }
    }

    private void Finish(bool vanishes)
    {
        if (activationIcon)
            RemoveActivationIcon();
        if (vanishes)
            Object.Destroy();
    }

    private void DriveTargets(bool on)
    {
        foreach (var one in objectsToActivate)
        {
            if (one.Exists())
                Drive(one, on);
        }
    }

    private void Drive(SceneObject one, bool on)
    {
        if (!one.ActiveInHierarchy && (hiddenTargets.Contains(one.Name) || on && one.Name == "Icon"))
            one.SetActive(true);
        var portal = one.Get<OcclusionPortal>();
        if (Device.Of(one) is { } device)
        {
            device.DriveBySwitch(this, on);
            portal = on ? portal : null;
        }
        else if (GameTags.LacksDevice(one))
        {
            Log.WarnOnce($"{one.Path}: a {one.Tag} without what drives it is left alone");
        }
        else if (on || portal == null)
        {
            Device.Show(one, on);
        }
        if (portal == null)
            return;
        one.SetActive(true);
        portal.IsOpen = !portal.IsOpen;
    }
}
