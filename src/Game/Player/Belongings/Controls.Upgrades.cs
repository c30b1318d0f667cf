namespace Velorn.Game.Player;

/// <summary>What his upgrades are worth; <see cref="Upgrades"/> knows their levels.</summary>
public sealed partial class Controls
{
    public static int m_currentHoverUpgradeLevel => Upgrades.LevelOf(Upgrade.Hover);

    public static int m_currentScopeLevel => Upgrades.LevelOf(Upgrade.Scope);

    public static int m_currentUVFlashlightLevel => Upgrades.LevelOf(Upgrade.Flashlight);

    public static int currentMaxHealthPacks => Upgrades.RoomIn(Upgrade.HealthBackpack);

    public static int currentMaxTaserClips => Upgrades.RoomIn(Upgrade.TaserBackpack);

    public static bool m_hasInfraredFlashlightSkill => m_currentUVFlashlightLevel > 0;

    public static float hoverMaxDuration => Upgrades.Choose(Upgrade.Hover, 1.5f, 2.1f, 2.8f);

    public float GetSpeedUpgradeMultiplier() => Upgrades.Choose(Upgrade.Speed, 1, 1.2f, 1.38f) * walk.Pace;

    public static bool HealthBackPackUnlocked() => false;

    public static bool TaserBackPackUnlocked() => false;

    public static bool HasScopeUnlocked() => m_currentScopeLevel > 0;

    public static bool HasUVFlashlight2() => m_currentUVFlashlightLevel > 1;

    public bool IsUsingScope() =>
        gunController is { m_isAiming: true } && m_desiredAimingFovReduction > m_defaultAimingFovReduction;

    /// <summary>Takes the levels from the save. The endless mode has its own.</summary>
    public static void CheckSavedUpgradeLevels()
    {
        if (endlessMode)
            return;
        Upgrades.Load();
        RefreshUpgradeVariables();
    }

    /// <summary>Gives him what his levels are worth. A stabiliser helps with aiming, and without one nobody does.</summary>
    public static void RefreshUpgradeVariables()
    {
        var clip = (int)Upgrades.Choose(Upgrade.TaserClip, 6, 8, 10);
        OptionsController.autoAim = Upgrades.LevelOf(Upgrade.AimStabilizer) is 1 or 2;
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
        if (gunController is not { } taser)
            return;
        taser.maxAmmo = clip;
        taser.AddAmmo(clip);
    }

    public static void SaveUpgradeLevels()
    {
        if (!endlessMode)
            Upgrades.Save();
    }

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
}
