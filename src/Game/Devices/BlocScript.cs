namespace Velorn.Game.Devices;

/// <summary>A thing that can be carried: a cube, a mirror, a tablet, a power core.</summary>
public sealed class BlocScript : Component, IRemembersStart
{
    private bool firstInitDone;

    /// <summary>The object is live in the level.</summary>
    public bool activated;

    public bool canBeUsed = true;
    public bool activationIcon;
    public bool m_isDisappearing;
    public bool isPowerCore;
    public bool isTablet;
    public bool inTransition;
    public bool m_validPosition = true;
    public bool autoInsertOnNextCoreArrival;
    public PowerCoreController? m_targetPowerCore;

    public bool IsCarried { get; private set; }

    public Vector3 RespawnPosition { get; private set; }

    public Vector3 RespawnAngles { get; private set; }

    /// <summary>Once a level load, remembers where the object comes back.</summary>
    public void FirstInitAfterLevelLoad()
    {
        if (firstInitDone)
            return;
        firstInitDone = true;
        RespawnPosition = Object.Position;
        RespawnAngles = Object.WorldAngles;
    }

    /// <summary>Taken with the hand or a finger.</summary>
    public void FingerHit() => ActivateBloc(false);

    public void ShowActivationIcon() => activationIcon = true;

    public void RemoveActivationIcon() => activationIcon = false;

    /// <summary>Picks the object up.</summary>
    public void ActivateBloc(bool fromSave)
    {
        IsCarried = true;
        Controls.Instance?.ForceHideTaser();
    }

    /// <summary>Drops the carried object at once.</summary>
    public void DeactivateBloc(bool fromSave)
    {
        IsCarried = false;
        Controls.Instance?.ApplyDesiredTaserAimState();
    }

    public void DeactivateBloc() => DeactivateBloc(false);

    public void StartDisappear() => activated = false;
}
