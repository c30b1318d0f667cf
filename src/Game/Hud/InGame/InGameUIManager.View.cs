/*
 * Switches the HUD's view and fits it to the safe area. Screenshot mode turns off the interface
 * camera, so each element keeps its own state. The crosshair has two separate switches:
 * ApplyCrosshairStyle sets the sprite's Enabled, while StepCrosshair sets its object active or
 * inactive in every late frame.
 */
namespace Velorn.Game.Hud;

/// <summary>The HUD's visibility, its anchors and the crosshair.</summary>
public sealed partial class InGameUIManager
{
    public InterfaceCamera m_inGameUICamera = null!;
    public Anchors safeAreaSprite = null!;

    /// <summary>Anchors that follow the safe area.</summary>
    public List<Anchors> hookedToSafeArea = [];

    public Sprite crosshairPointSprite = null!;

    /// <summary>Hides the whole HUD, for screenshots.</summary>
    public void SetScreenShotMode(bool state) => m_inGameUICamera.Enabled = !state;

    public void UpdateScreenshotMode() => SetScreenShotMode(Session.HidesInterface);

    public void UpdateSafeAreaMarker()
    {
        // The safe area goes first, because the hooked anchors follow it.
        safeAreaSprite.Refresh();
        UpdateSafeAreaElements();
    }

    public void UpdateSafeAreaElements()
    {
        foreach (var anchors in hookedToSafeArea)
            anchors.Refresh();
    }

    /// <summary>Shows or hides the crosshair.</summary>
    public void ApplyCrosshairStyle(bool _newState) => crosshairPointSprite.Enabled = _newState;

    private void StepCrosshair()
    {
        var isAiming = GunController.Instance is { m_isAiming: true };
        // Without a Controls instance the pattern fails and the crosshair is hidden; the tests
        // after it rely on the player it binds.
        crosshairPointSprite.Object.SetActive(!isAiming && !IsInPauseMode && !chapterDisplayObj.Active && !Session.IsChangingLevel
            && Controls.Instance is { control.MayAct: true, control.IsInMiniGame: false } player
            && !player.control.IsWatching && player.health.IsAlive);
    }

    public void DeleteSoulEffectsObject() => SoulEffects.RemoveOverlay();
}
