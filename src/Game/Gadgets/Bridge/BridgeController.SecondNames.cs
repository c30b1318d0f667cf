namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class BridgeController
{
    public LightLaserController?[] associatedLightLasers = [];
    public void ActivateLightLasers() => SwitchLightLasers(true);
    public void DeactivateLightLasers() => SwitchLightLasers(false);
    public Vector3 GetMovementSpeed() => isLightBridge && movePlayerComp != null ? movePlayerComp.moveSpeed : default;

    /// <summary>The speed along the axis on which it moves already.</summary>
    public void SetMovementSpeed(float newSpeed)
    {
        if (movePlayerComp == null)
            return;
        movePlayerComp.moveSpeed = movePlayerComp.moveSpeed.Y != 0 ? new Vector3(0, newSpeed, 0)
            : movePlayerComp.useZ ? new Vector3(0, 0, newSpeed)
            : new Vector3(newSpeed, 0, 0);
        SetFlow(newSpeed != 0);
        movePlayerComp.UpdateSpeedOfActiveObjects(true);
    }

    private void SwitchLightLasers(bool on)
    {
        foreach (var beam in associatedLightLasers)
        {
            if (!beam.Exists() || beam.activated == on)
                continue;
            if (on)
                beam.Activate();
            else
                beam.Deactivate();
        }
    }
}
