namespace Velorn.Game.Player;

/// <summary>
/// What this edition of the game leaves out: upgrades, crouching views, the map, spotting cameras, quick saving. The
/// operations are still asked for, and do nothing by design.
/// </summary>
public sealed partial class Controls
{
    public void StopHitEffects() { }

    public static void OnPlayerSpotted(LaserCameraController camera) { }

    public static void OnPlayerCleared(LaserCameraController camera) { }

    public void SetColorGrading(ColorGradingType type) { }

    public void ReturnToDefaultColorGrading() { }

    public void StopHoverMode() { }

    public void StopJetPackAnim() { }

    public void QuickSaveNow(string saveFileName) { }

    public void CheckCrouchAfterKine() { }
}
