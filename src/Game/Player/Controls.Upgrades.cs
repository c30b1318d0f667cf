/*
 * Holds the upgrade levels as static fields, so they belong to no single player object and keep
 * their values when a new level creates another one. Other code reads them directly or through the
 * small queries below, which compare a level with a threshold at the moment of the call and store
 * nothing. A changed level therefore shows in the next query, with no refresh in between. Each
 * level has its maximum in a separate field, and the two are linked only by their names.
 */
namespace Velorn.Game.Player;

/// <summary>Upgrade levels and the values they stand for. Kept for the whole run.</summary>
public sealed partial class Controls
{
    /// <summary>
    /// Levels that start at 1 count the basic state as the first step: with a maximum of 3, two
    /// upgrades remain.
    /// </summary>
    public static int m_currentHealthUpgradeLevel = 1;
    public static int m_currentSpeedUpgradeLevel = 1;
    public static int m_currentTaserCapacityUpgradeLevel = 1;
    public static int m_currentJetpackUpgradeLevel = 1;
    public static int m_currentTaserPowerUpgradeLevel = 1;
    /// <summary>
    /// Starts at 0, as do the other levels without an initial value. For those that the queries
    /// below compare with 0, this means not owned yet.
    /// </summary>
    public static int m_currentHealthBackpackLevel;
    public static int m_currentAimStabilizerLevel;
    public static int m_currentTaserBackpackLevel;
    public static int m_currentStealthUpgradeLevel = 1;
    public static int m_currentHoverUpgradeLevel;
    public static int m_currentScopeLevel;
    public static int m_currentSafeLandingLevel;
    public static int m_currentUVFlashlightLevel;
    public static int m_currentScannerLevel;

    public static int m_healthUpgradeMaxLevel = 3;
    public static int m_speedUpgradeMaxLevel = 3;
    public static int m_taserUpgradeMaxLevel = 3;
    public static int m_jetpackUpgradeMaxLevel = 3;
    public static int m_taserPowerUpgradeMaxLevel = 3;
    public static int m_healthBackpackMaxLevel = 3;
    public static int m_AimStabilizerMaxLevel = 2;
    public static int m_taserBackpackMaxLevel = 3;
    public static int m_stealthMaxLevel = 3;
    public static int m_hoverMaxLevel = 3;
    public static int m_scopeMaxLevel = 2;
    public static int m_safeLandingMaxLevel = 2;
    public static int m_UVFlashlightMaxLevel = 2;
    public static int m_scannerMaxLevel = 2;

    /// <summary>
    /// FlashlightController copies this into its hasUV in OnStart, but reads it again in every late
    /// frame before checking marks. Setting it later starts the checks, yet marks are revealed only
    /// once SetInfraredLightPosession has updated hasUV too.
    /// </summary>
    public static bool m_hasInfraredFlashlightSkill;
    public static bool userDesiredHover = true;
    public static float hoverMaxDuration = 1.5f;

    /// <summary>Extra seconds before the player is detected.</summary>
    public static float currentDetectionAdditionalDelay;

    public static void CheckSavedUpgradeLevels() { }

    public static void RefreshUpgradeVariables() { }

    public static void SaveUpgradeLevels() { }

    public static void ResetAllUpgradeLevels() { }

    public static void ResetAllUpgradeComputerUseStates() { }

    public static void ResetAllComputersInLevel() { }

    public static void RefreshComputersUsableStatesInLevel() { }

    public float GetSpeedUpgradeMultiplier() => 1;

    public float GetHoverAirControlMultiplier() => 0.25f;

    public float GetHoverRechargeMultiplier() => 0.5f;

    public static float GetStunDurationMultiplier() => 1;

    public static bool HoverUnlocked() => false;

    public static bool HealthBackPackUnlocked() => false;

    public static bool TaserBackPackUnlocked() => false;

    /// <summary>
    /// Level 0 gives false, levels 1 and 2 give true.
    /// </summary>
    public static bool HasScopeUnlocked() => m_currentScopeLevel > 0;

    public static bool AimStabilizerUnlocked() => m_currentAimStabilizerLevel > 0;

    public static bool HasSafeLandingUnlocked() => m_currentSafeLandingLevel > 0;

    /// <summary>
    /// Needs the second step: level 1 gives false, level 2 gives true. AppearWithFlashlight asks
    /// this before it reveals a world object, while its other marks appear without it.
    /// </summary>
    public static bool HasUVFlashlight2() => m_currentUVFlashlightLevel > 1;

    public bool IsUsingScope() => false;

    public void OnStartUsingScope() { }

    public void OnStopUsingScope() { }

    public void ActivateConcentration() { }

    public void UserRequest_ToggleAimStabilizer() { }

    public void UserRequest_ToggleHover() { }

    public void UserRequest_CustomizeTaser() { }

    public static void EnableInfraredFlashlight() { }

    public static void DisableInfraredFlashlight() { }

    public void EnableHoverModule_User() { }

    public void DisableHoverModule_User() { }

    public static float GetHoverSliderValue() => 0;

    public void ShowHealthBackpackUpgradedTutorial() { }

    public void HideHealthBackpackUpgradedTutorial() { }

    public void ShowTaserBackpackUpgradedTutorial() { }

    public void HideTaserBackpackUpgradedTutorial() { }

    public void ShowStealthUpgradedTutorial() { }

    public void HideStealthUpgradedTutorial() { }

    public void ShowTaserPowerUpgraded2Tutorial() { }

    public void HideTaserPowerUpgraded2Tutorial() { }

    public void ShowTaserPowerUpgraded3Tutorial() { }

    public void HideTaserPowerUpgraded3Tutorial() { }
}
