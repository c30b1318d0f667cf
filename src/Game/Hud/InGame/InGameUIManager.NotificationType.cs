namespace Velorn.Game.Hud;

public sealed partial class InGameUIManager
{
    /// <summary>The notices. The text key is "Notification_" and the name.</summary>
    public enum NotificationType
    {
        None, ControllerConnected, ControllerDisconnected, Checkpoint, LowFuel, BlowTorchAcquired, HealthFull,
        HealthCollected, AmmoFull, AmmoCollected, NoAmmo, RecordingCollected, WelliesPickedUp, GunPickup,
        JetPackPickup, JetpackIsBroken, WallpaperSavedToGallery, ZeroGWillBeDisabled, ZeroGWillBeEnabled,
        ZeroGDisabled, ZeroGEnabled, CubeRespawned, PlayerDetectedByCamera, PlayerCleared, PowerCoreRespawned,
        TimeManipulatorEnabled, TimeManipulatorDisabled, LowHealth, NotEnoughForTimeManiulator, CannotStandUp,
        UnauthorizedObject, UpgradedHealth, UpgradedJetpack, UpgradedSpeed, UpgradedTaser, SprintUnlocked,
        DodgeUnlocked, ConcentrationUnlocked, UpgradedTaserPower, CantDropHere, NotEnoughEnergyForAction,
        HealthAddedToInventory, HealthInventoryFull, UpgradedHealthBackpack, NoHealthPacksAvailable, TaserRecharged,
        NoTaserClipsAvailable, TaserClipInventoryFull, TaserClipAddedToInventory, UpgradedTaserBackpack,
        UpgradedStealth, TimeManipulatorNowNotAllowed, TimeManipulatorCurrentlyNotAllowed, TimeManipulatorAllowed,
        DEBUG_ON, DEBUG_OFF, QuickSave, QuickLoadNotAvailable, QuickSaveNotAvailable, QuickLoad, LastCheckpointLoad,
        GHOST_ON, GHOST_OFF, Cutscenes_OFF, Cutscenes_ON, QuickSaveNotFound, QuickSaveCorrupted, AutoSaveNotFound,
        AutoSaveCorrupted, AutoSaveLoadNotAvailable, UpgradedAimStabilizer, UpgradedInfraredFlashlight,
        UpgradedHover, HoverUnlocked, UnlockedTaserBackpack, UnlockedHealthBackpack, SetNormalGravity,
        SetInvertedGravity, DodgeNotReady, ColorPackCollected, ColorIsLocked, PowerCoreDestroyed, ANDROID_4K_NOTICE,
        UpgradedScope = 85, PlayerDetectedAndLockdown, UpgradedSafeLanding, UnlockedSafeLanding, UnlockedScope,
        UnlockedAimStabilizer, UpgradedInfraredFlashlight2, HalloweenEventScoreChange, UnlockedScanner,
        UpgradedScanner, XmasBellRed, XmasBellGreen, VelornoweenUnlocked, VelornXMASUnlocked, VelornoweenIsLocked,
        VelornXMASIsLocked, FlashlightNotOperational, FlashlightOperational, TASER_WATER_UNUSABLE,
        Stabilizer_Enabled, Stabilizer_Disabled, IncompatibleDevice, TabletRespawned, EncKeyRespawned,
        MirrorRespawned, TabletDestroyed, MirrorDestroyed, EncKeyDestroyed, CubeDestroyed, Hover_Disabled,
        Hover_Enabled, LastShot, XmasCold, ClockHands, GreenBasin, ThrownOff, DuckHit,
        XmasLight,
    }

    /// <summary>Sets a notice's background, text colour and sound.</summary>
    public enum NotificationColor { Blue, Red, Green, Orange }
}
