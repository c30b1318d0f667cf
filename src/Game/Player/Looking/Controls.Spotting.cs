/*
 * Holds the spotting state and the replaceable static hooks, which receive the camera concerned or
 * null.
 */
namespace Velorn.Game.Player;

/// <summary>The hooks of the spotting cameras, which see nobody in this game.</summary>
public sealed partial class Controls
{
    public static Action<LaserCameraController>? onPlayerSpottedAction = OnPlayerSpotted;
    public static Action<LaserCameraController>? onPlayerClearedAction = OnPlayerCleared;

    internal bool currentlySpotted;
    internal bool currentlyBeingDetected;
    internal bool currentlyUnderWarning;
    internal readonly List<LaserCameraController> camerasSpottingPlayer = [];

    /// <summary>
    /// Works on the current player and does nothing without one. A warning replaces the other two
    /// states, so both are cleared here.
    /// </summary>
    public static void OnWarningEnter()
    {
        if (Instance is not { } player)
            return;
        player.currentlyUnderWarning = true;
        player.currentlySpotted = player.currentlyBeingDetected = false;
    }
}
