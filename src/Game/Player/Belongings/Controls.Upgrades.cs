namespace Velorn.Game.Player;

/// <summary>Upgrade levels and the values they stand for. Kept for the whole run.</summary>
public sealed partial class Controls
{
    public static int m_currentHealthUpgradeLevel = 1;
    public static int m_currentSpeedUpgradeLevel = 1;
    public static int m_currentTaserCapacityUpgradeLevel = 1;
    public static int m_currentJetpackUpgradeLevel = 1;
    public static int m_currentTaserPowerUpgradeLevel = 1;
    public static int m_currentHealthBackpackLevel;
    public static int m_currentAimStabilizerLevel;
    public static int m_currentTaserBackpackLevel;
    public static int m_currentStealthUpgradeLevel = 1;
    public static int m_currentHoverUpgradeLevel;
    public static int m_currentScopeLevel;
    public static int m_currentSafeLandingLevel;
    public static int m_currentUVFlashlightLevel;
    public static int m_currentScannerLevel;


    public static bool m_hasInfraredFlashlightSkill;
    public static bool userDesiredHover = true;
    public static float hoverMaxDuration = 1.5f;

    /// <summary>Extra seconds before the player is detected.</summary>
    public static float currentDetectionAdditionalDelay;

    /// <summary>0 is for what is not owned at first.</summary>
    private static readonly (Saved<int> Saved, Func<int> Get, Action<int> Set)[] storedLevels =
    [
        (Saved.Count("Health_Upgrade_Level", 1), () => m_currentHealthUpgradeLevel, level => m_currentHealthUpgradeLevel = level),
        (Saved.Count("Speed_Upgrade_Level", 1), () => m_currentSpeedUpgradeLevel, level => m_currentSpeedUpgradeLevel = level),
        (Saved.Count("Taser_Upgrade_Level", 1), () => m_currentTaserCapacityUpgradeLevel, level => m_currentTaserCapacityUpgradeLevel = level),
        (Saved.Count("Taser_Power_Upgrade_Level", 1), () => m_currentTaserPowerUpgradeLevel, level => m_currentTaserPowerUpgradeLevel = level),
        (Saved.Count("Jetpack_Upgrade_Level", 1), () => m_currentJetpackUpgradeLevel, level => m_currentJetpackUpgradeLevel = level),
        (Saved.Count("Health_Backpack_Upgrade_Level", 0), () => m_currentHealthBackpackLevel, level => m_currentHealthBackpackLevel = level),
        (Saved.Count("Taser_Backpack_Upgrade_Level", 0), () => m_currentTaserBackpackLevel, level => m_currentTaserBackpackLevel = level),
        (Saved.Count("Stealth_Upgrade_Level", 1), () => m_currentStealthUpgradeLevel, level => m_currentStealthUpgradeLevel = level),
        (Saved.Count("AimStabilizer_Upgrade_Level", 0), () => m_currentAimStabilizerLevel, level => m_currentAimStabilizerLevel = level),
        (Saved.Count("Hover_Upgrade_Level", 0), () => m_currentHoverUpgradeLevel, level => m_currentHoverUpgradeLevel = level),
        (Saved.Count("Scope_Upgrade_Level", 0), () => m_currentScopeLevel, level => m_currentScopeLevel = level),
        (Saved.Count("SafeLanding_Upgrade_Level", 0), () => m_currentSafeLandingLevel, level => m_currentSafeLandingLevel = level),
        (Saved.Count("Scanner_Upgrade_Level", 0), () => m_currentScannerLevel, level => m_currentScannerLevel = level),
    ];

    public static void CheckSavedUpgradeLevels()
    {
        if (endlessMode)
            return;
        foreach (var (saved, _, set) in storedLevels)
        {
            saved.Keep();
            set(saved.Value);
        }
        m_hasInfraredFlashlightSkill = GameProgress.HasInfrared.Value;
        m_currentUVFlashlightLevel = m_hasInfraredFlashlightSkill
            ? Math.Max(1, GameProgress.FlashlightLevel.Value)
            : 0;
        GameProgress.FlashlightLevel.Value = m_currentUVFlashlightLevel;
        RefreshUpgradeVariables();
    }

    /// <summary>Turns the levels into what the player feels.</summary>
    public static void RefreshUpgradeVariables()
    {
        currentMaxHealthPacks = PackSize(m_currentHealthBackpackLevel);
        currentMaxTaserClips = PackSize(m_currentTaserBackpackLevel);
        currentDetectionAdditionalDelay = ByLevel(m_currentStealthUpgradeLevel, 0, 1, 2);
        hoverMaxDuration = ByLevel(m_currentHoverUpgradeLevel, 1.5f, 2.1f, 2.8f);
        OptionsController.autoAim = m_currentAimStabilizerLevel is 1 or 2;
        var clip = (int)ByLevel(m_currentTaserCapacityUpgradeLevel, 6, 8, 10);
        if (Instance is { } player)
            player.TakeUpgrades(clip);
        RefreshScopeZoomValuesBasedOnFOV();
        GameProgress.MostAmmo.Value = clip;
        if (m_hasInfraredFlashlightSkill)
            EnableInfraredFlashlight();
        else
            DisableInfraredFlashlight();
    }

    private void TakeUpgrades(int clip)
    {
        currentMaxHP = ByLevel(m_currentHealthUpgradeLevel, 100, 140, 180);
        tank.Capacity = ByLevel(m_currentJetpackUpgradeLevel, m_defaultJetpackDuration, 6, 8);
        if (m_currentAimStabilizerLevel is 1 or 2)
        {
            (autoAimLerpDuration, autoAimDelay) =
                m_currentAimStabilizerLevel == 2 ? (0.9f, autoAimDelayLevel2) : (1.2f, autoAimDelayLevel1);
        }
        if (gunController is not { } taser)
            return;
        taser.maxAmmo = clip;
        taser.AddAmmo(clip);
    }

    private static float ByLevel(int level, float first, float second, float third) => level switch
    {
        2 => second,
        3 => third,
        _ => first,
    };

    private static int PackSize(int level) => level is >= 1 and <= 3 ? level : 0;

    public static void SaveUpgradeLevels()
    {
        if (endlessMode)
            return;
        foreach (var (saved, get, _) in storedLevels)
            saved.Value = get();
        GameProgress.HasInfrared.Value = m_hasInfraredFlashlightSkill;
        GameProgress.FlashlightLevel.Value = m_currentUVFlashlightLevel;
        VelornSave.RequestToSave(true, false);
    }

    public static void ResetAllUpgradeComputerUseStates() => VelornSave.ResetAllUpgradeComputerUseStates();

    public float GetSpeedUpgradeMultiplier() => ByLevel(m_currentSpeedUpgradeLevel, 1, 1.2f, 1.38f);

    public float GetHoverAirControlMultiplier() => ByLevel(m_currentHoverUpgradeLevel, 0.25f, 0.35f, 0.55f);

    public float GetHoverRechargeMultiplier() => ByLevel(m_currentHoverUpgradeLevel, 0.5f, 0.8f, 1.4f);

    public static float GetStunDurationMultiplier() => m_currentTaserPowerUpgradeLevel > 1 ? 1.6f : 1;

    public static bool HoverUnlocked() => false;

    public static bool HealthBackPackUnlocked() => false;

    public static bool TaserBackPackUnlocked() => false;

    public static bool HasScopeUnlocked() => m_currentScopeLevel > 0;

    public static bool AimStabilizerUnlocked() => m_currentAimStabilizerLevel > 0;

    public static bool HasSafeLandingUnlocked() => m_currentSafeLandingLevel > 0;

    public static bool HasUVFlashlight2() => m_currentUVFlashlightLevel > 1;

    public bool IsUsingScope() =>
        gunController is { m_isAiming: true } && m_desiredAimingFovReduction > m_defaultAimingFovReduction;

    public static void EnableInfraredFlashlight()
    {
        m_hasInfraredFlashlightSkill = true;
        GameProgress.HasInfrared.Value = true;
        AchievementsController.Instance.Unlock("InfraredFlashlight");
        if (m_currentUVFlashlightLevel <= 0)
        {
            m_currentUVFlashlightLevel = 1;
            GameProgress.FlashlightLevel.Value = 1;
        }
        FlashlightController.Instance?.SetInfraredLightPosession(true);
    }

    public static void DisableInfraredFlashlight()
    {
        m_hasInfraredFlashlightSkill = false;
        m_currentUVFlashlightLevel = 0;
        FlashlightController.Instance?.SetInfraredLightPosession(false);
    }

    public void EnableHoverModule_User() => userDesiredHover = true;

    public void DisableHoverModule_User() => userDesiredHover = false;

    public static float GetHoverSliderValue() =>
        Instance is { } player ? 1 - player.currentHoverTime / hoverMaxDuration : 0;

    public void ShowHealthBackpackUpgradedTutorial() => ShowCard(InGameUIManager.Tutorials.UPGRADE_HEALTHBACKPACK, 10,
        nameof(HideHealthBackpackUpgradedTutorial));

    public void HideHealthBackpackUpgradedTutorial() => HideCard(InGameUIManager.Tutorials.UPGRADE_HEALTHBACKPACK);

    public void ShowTaserBackpackUpgradedTutorial() => ShowCard(InGameUIManager.Tutorials.UPGRADE_TASERBACKPACK, 10,
        nameof(HideTaserBackpackUpgradedTutorial));

    public void HideTaserBackpackUpgradedTutorial() => HideCard(InGameUIManager.Tutorials.UPGRADE_TASERBACKPACK);

    public void ShowStealthUpgradedTutorial() => ShowCard(InGameUIManager.Tutorials.UPGRADE_STEALTH, 8,
        nameof(HideStealthUpgradedTutorial));

    public void HideStealthUpgradedTutorial() => HideCard(InGameUIManager.Tutorials.UPGRADE_STEALTH);

    public void ShowTaserPowerUpgraded2Tutorial() => ShowCard(InGameUIManager.Tutorials.UPGRADE_TASER_POWER_LEVEL2, 8,
        nameof(HideTaserPowerUpgraded2Tutorial));

    public void HideTaserPowerUpgraded2Tutorial() => HideCard(InGameUIManager.Tutorials.UPGRADE_TASER_POWER_LEVEL2);

    public void ShowTaserPowerUpgraded3Tutorial() => ShowCard(InGameUIManager.Tutorials.UPGRADE_TASER_POWER_LEVEL3, 8,
        nameof(HideTaserPowerUpgraded3Tutorial));

    public void HideTaserPowerUpgraded3Tutorial() => HideCard(InGameUIManager.Tutorials.UPGRADE_TASER_POWER_LEVEL3);
}
