namespace Velorn.Game.Player;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class FlashlightController
{
    /// <summary>It can be switched on.</summary>
    public bool isAuthorized = true;

    public Colour infraredColor = new(0.45f, 0.2f, 1);

    public void SetLightState(bool newState)
    {
        // Without permission, it is switched off.
        var isWanted = newState && isAuthorized;
        if (isWanted == m_lightState)
            return;
        m_lightState = isWanted;
        frameCount = 0;
        if (!isWanted)
            DisableAllFlashlightReactors();
    }

    public void SwitchToFlashlightMode(bool uv)
    {
        isInUVMode = uv;
        Paint(uv && hasUV ? infraredColor : normalColor);
        if (uv && hasUV && InGameUIManager.Instance.IsTutorialActive(InGameUIManager.Tutorials.UVFLASHLIGHT))
            Controls.Instance?.HideInfraredFlashlightTutorial();
    }

    public void ToggleFlashlightMode() => SwitchToFlashlightMode(!isInUVMode);

    public void DisableAllFlashlightReactors()
    {
        foreach (var mark in appearWithFlashlightObjects)
        {
            if (mark.Exists())
                mark.OnNotHitByFlashlight(true);
        }
    }
}
