namespace Velorn.Game.Services;

/// <summary>What the services tell the menus: who signs in and out, and that another save is read.</summary>
public interface IAccountMenu
{
    /// <summary>Null while there are no menus.</summary>
    static IAccountMenu? Current => IMenu.Current as IAccountMenu;

    void OnSigningIn();

    void OnSuccessfulLogin();

    void OnSigningOut();

    /// <summary>Blocks the menus with a notice while the save is read.</summary>
    void ShowPleaseWait(string key, bool instant);

    void TimeoutPleaseWait();

    /// <summary>Nobody else can play, because the present player's game can't be saved.</summary>
    void TellSavingTrouble();

    /// <summary>The save was replaced: the main menu begins anew.</summary>
    void RestartWithOtherSave();

    /// <summary>The save was replaced: a level is left.</summary>
    void LeaveLevelOfOtherSave();
}
