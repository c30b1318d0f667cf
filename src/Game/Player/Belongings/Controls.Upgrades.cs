namespace Velorn.Game.Player;

/// <summary>Applies the <see cref="Upgrades"/> to the player.</summary>
public sealed partial class Controls
{
    public static int m_currentHealthUpgradeLevel => Upgrades.LevelOf(Upgrade.Health);
    public static int m_currentSpeedUpgradeLevel => Upgrades.LevelOf(Upgrade.Speed);
    public static int m_currentTaserCapacityUpgradeLevel => Upgrades.LevelOf(Upgrade.TaserClip);
    public static int m_currentJetpackUpgradeLevel => Upgrades.LevelOf(Upgrade.JetPack);
    public static int m_currentTaserPowerUpgradeLevel => Upgrades.LevelOf(Upgrade.TaserPower);
    public static int m_currentHealthBackpackLevel => Upgrades.LevelOf(Upgrade.HealthBackpack);
    public static int m_currentAimStabilizerLevel => Upgrades.LevelOf(Upgrade.AimStabilizer);
    public static int m_currentTaserBackpackLevel => Upgrades.LevelOf(Upgrade.TaserBackpack);
    public static int m_currentStealthUpgradeLevel => Upgrades.LevelOf(Upgrade.Stealth);
    public static int m_currentHoverUpgradeLevel => Upgrades.LevelOf(Upgrade.Hover);
    public static int m_currentScopeLevel => Upgrades.LevelOf(Upgrade.Scope);
    public static int m_currentSafeLandingLevel => Upgrades.LevelOf(Upgrade.SafeLanding);
    public static int m_currentUVFlashlightLevel => Upgrades.LevelOf(Upgrade.Flashlight);
    public static int m_currentScannerLevel => Upgrades.LevelOf(Upgrade.Scanner);

    public static int currentMaxHealthPacks => Upgrades.RoomIn(Upgrade.HealthBackpack);

    public static int currentMaxTaserClips => Upgrades.RoomIn(Upgrade.TaserBackpack);

    public static bool m_hasInfraredFlashlightSkill => m_currentUVFlashlightLevel > 0;

    public static float hoverMaxDuration => Upgrades.Choose(Upgrade.Hover, 1.5f, 2.1f, 2.8f);

    public static void CheckSavedUpgradeLevels()
    {
        if (endlessMode)
            return;
        Upgrades.Load();
        RefreshUpgradeVariables();
    }

    /// <summary>Sets the player's values from the upgrade levels.</summary>
    public static void RefreshUpgradeVariables()
    {
        OptionsController.autoAim = m_currentAimStabilizerLevel is 1 or 2;
        var clip = (int)Upgrades.Choose(Upgrade.TaserClip, 6, 8, 10);
        if (Instance is { } player)
            player.TakeUpgrades(clip);
        GameProgress.MostAmmo.Value = clip;
        if (m_hasInfraredFlashlightSkill)
            EnableInfraredFlashlight();
        else
            DisableInfraredFlashlight();
    }

    private void TakeUpgrades(int clip)
    {
        health.Full = Upgrades.Choose(Upgrade.Health, 100, 140, 180);
        jetpack.Tank.Capacity = Upgrades.Choose(Upgrade.JetPack, m_defaultJetpackDuration, 6, 8);
        if (m_currentAimStabilizerLevel is 1 or 2)
            aimAssist.TurnDuration = m_currentAimStabilizerLevel == 2 ? 0.9f : 1.2f;
        if (gunController is not { } taser)
            return;
        taser.maxAmmo = clip;
        taser.AddAmmo(clip);
    }

    public static void SaveUpgradeLevels()
    {
        if (endlessMode)
            return;
        Upgrades.Save();
    }

    public static void ResetAllUpgradeComputerUseStates() => VelornSave.ResetAllUpgradeComputerUseStates();

    public float GetSpeedUpgradeMultiplier() => Upgrades.Choose(Upgrade.Speed, 1, 1.2f, 1.38f) * pace;

    public float GetHoverAirControlMultiplier() => Upgrades.Choose(Upgrade.Hover, 0.25f, 0.35f, 0.55f);

    public float GetHoverRechargeMultiplier() => Upgrades.Choose(Upgrade.Hover, 0.5f, 0.8f, 1.4f);

    public static float GetStunDurationMultiplier() => m_currentTaserPowerUpgradeLevel > 1 ? 1.6f : 1;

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
        GameProgress.HasInfrared.Value = true;
        AchievementsController.Instance.Unlock("InfraredFlashlight");
        if (m_currentUVFlashlightLevel <= 0)
        {
            Upgrades.Set(Upgrade.Flashlight, 1);
            GameProgress.FlashlightLevel.Value = 1;
        }
        FlashlightController.Instance?.SetInfraredLightPosession(true);
    }

    public static void DisableInfraredFlashlight()
    {
        Upgrades.Set(Upgrade.Flashlight, 0);
        FlashlightController.Instance?.SetInfraredLightPosession(false);
    }

    public static float GetHoverSliderValue() =>
        Instance is { } player ? 1 - player.hover.Seconds / hoverMaxDuration : 0;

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
