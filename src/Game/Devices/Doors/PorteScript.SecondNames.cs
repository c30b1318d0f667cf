namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class PorteScript
{
    /// <summary>The door is open while all of these switches are on.</summary>
    public InterrupteurController[] m_switchList = [];

    public bool GetActivationTriggerState() => activationTrigger is { Active: true };
    public bool RequiresSwitchList() => m_switchList.Length > 0;

    public void CheckSwitchList()
    {
        if (m_switchList.Length > 0 && open != Array.TrueForAll(m_switchList, lever => !lever.Exists() || lever.activated))
            Activate();
    }

    public void CloseInstant()
    {
        CancelCalls(nameof(PortalClosed));
        SetPortal(false);
        PlayEnd(0.01f, -animationSpeed, 0.05f);
        if (useInstantCollider)
            SetBarrier(true);
        open = false;
        ShowLock(lockRed);
        if (!isRed && !stayGreenAfterClose && !IsLiveAutomatic)
            SetToRedColor();
        useOverridenAnimValue = false;
    }

    public void SetTemporarySpeedOverride(float newSpeed) => (overrideAnimSpeed, useOverridenAnimValue) = (newSpeed, true);
    public void ForceEnableInstantCollider() => SetBarrier(true);
}
