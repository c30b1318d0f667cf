namespace Velorn.Game.Devices;

/// <summary>What opens a door automatically: a volume, a list of switches, or pressure plates. Also the settings of the level editor.</summary>
public sealed partial class PorteScript
{
    /// <summary>The child volume that opens it, and its collider.</summary>
    public SceneObject? activationTrigger;

    /// <summary>It is green even when closed, as is a door with "Auto" or "ShaftDoor" in its name.</summary>
    public bool isAutomatic;

    public BoxCollider? activationTriggerCollider;

    /// <summary>The door is open while all of these plates are down.</summary>
    public SceneObject[] BlocSwitchs = [];
    public bool allBlocSwitchesOn;

    public bool autoEditorState = true;
    public bool doorEditorState;

    /// <summary>It was automatic until a connection took over, and will be again without one.</summary>
    public bool isLedByConnections;

    /// <summary>The level editor has set its state, before its start.</summary>
    private bool isSetInEditor;

    private bool IsTriggerLive => activationTrigger is { ActiveInHierarchy: true } && GetActivationTriggerColliderState();

    private bool IsLiveAutomatic => isAutomatic && IsTriggerLive;

    public bool GetActivationTriggerColliderState() => activationTriggerCollider is { Enabled: true };

    public void CheckBlocSwitchs()
    {
        if (PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn))
            Activate();
    }

    /// <summary>The activation volume was enabled.</summary>
    public void OnTriggerActivated()
    {
        if (isRed)
            SetToGreenColor();
    }

    /// <summary>The activation volume was disabled.</summary>
    public void OnTriggerDeactivated()
    {
        if (!isRed)
            SetToRedColor();
    }

    public void SetAutomatic()
    {
        Close();
        SetToGreenColor();
        activationTrigger?.SetActive(true);
    }

    public void SetStateFromEditor(bool automatic, bool open)
    {
        (autoEditorState, doorEditorState) = (automatic, open);
        if (!automatic && open)
            Open();
        else
            Close();
        if (automatic || open)
            SetToGreenColor();
        else
            SetToRedColor();
        activationTrigger?.SetActive(automatic);
    }

    public void OnEditorSpawn()
    {
        isSetInEditor = true;
        OnEnable();
        FindRenderers();
        SetStateFromEditor(autoEditorState, doorEditorState);
    }
}
