namespace Velorn.Game.Hud;

/// <summary>The tutorial cards.</summary>
public sealed partial class InGameUIManager
{
    private readonly List<Tutorials> shownTutorials = [];

    /// <summary>The cards. The name is the stem of the card's text keys, the number part of its save key.</summary>
    public enum Tutorials
    {
        NONE, TAZER, JUMP, HEALTH, FLASHLIGHT, CROUCH, Moving, Camera, ZERO_G_MOVEMENT, ZERO_G_BOOST, SPRINT,
        TIME_MANIPULATOR, TIME_MANIPULATOR_PART2, SENSITIVITY, JETPACK, UPGRADES, SHOW_STATS, CUSTOMIZE_JUMP,
        CUSTOMIZE_TASER, UPGRADE_HEALTHBACKPACK, UPGRADE_TASERBACKPACK, UPGRADE_STEALTH, UPGRADE_TASER_POWER_LEVEL2,
        UPGRADE_TASER_POWER_LEVEL3, DODGE, DODGE2, UVFLASHLIGHT, MIRROR_ROTATION, HOVER1, HOVER2,
        AIM_STABILIZER_Level2, AIM_STABILIZER_Level3, SAFE_LANDING_Level2, SAFE_LANDING_Level3, SCOPE_Level2,
        SCOPE_Level3, FIRST_CAMERA, UVFLASHLIGHT2, SCANNER_Level1, SCANNER_Level2, ENDGAME_1, VELORNXMAS_UNLOCKED,
        VELORNOWEEN_UNLOCKED, HINT,
    }

    public void ShowTutorial(Tutorials type)
    {
        if (!shownTutorials.Contains(type))
            shownTutorials.Add(type);
    }

    /// <summary>Hides a shown card and remembers that it was seen.</summary>
    public void HideTutorial(Tutorials type, bool removeFromList)
    {
        if (!shownTutorials.Contains(type))
            return;
        VelornSave.SaveKey("Tut_" + (int)type, true, true);
        if (removeFromList)
            shownTutorials.Remove(type);
    }

    public void HideAllTutorials() => shownTutorials.Clear();

    public bool IsTutorialActive(Tutorials type) => shownTutorials.Contains(type);

    public bool HasATutorialDisplayed() => shownTutorials.Count > 0;

    /// <summary>Cards come again however often they were seen.</summary>
    public bool TutorialAlreadySeen(Tutorials type) => false;
}
