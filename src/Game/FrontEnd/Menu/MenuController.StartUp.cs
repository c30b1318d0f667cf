/*
 * Brings the front-end into a known state whenever a scene has loaded, since
 * OnLevelFinishedLoading is subscribed to the scenes' Loaded event. A level only gets its loading
 * finished. The menu scene is entered in one of two ways, chosen by m_comingFromGame: back from a
 * level, or with the full set-up of saves, controls, options and music. Both ways end in a page
 * switch, the second one after a short delay.
 */
using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>What happens after a scene was loaded, and at the menu's first start.</summary>
public sealed partial class MenuController
{
    /// <summary>Also called when the save was replaced while the menu is open.</summary>
    public void OnLevelFinishedLoading(SceneEntry scene)
    {
        Time.Scale = 1;
        Session.IsLeaving = false;
        // Its event is over with the scene.
        MenuGate.Open(ClosedBy.Scene);
        // SwitchTo ignores requests while a switch runs, so one left unfinished would swallow the
        // next.
        pages.CancelSwitch();
        InGameUIManager.Instance.HideIntroText();
        if (scene.Index != (int)GameScene.Menu)
        {
            pages.Occluder.SetActive(false);
            // MenuKeys uses this up once, to pause a level that began while the window had no
            // focus.
            keys.IsLevelUnseen = scene.Index > (int)GameScene.Menu;
            loading.ShowLoaded(scene);
            return;
        }
        World.Input.CapturesPointer = false;
        VolumeSetting.ApplyAll(World);
        if (m_comingFromGame)
            ReturnFromLevel();
        else
            StartWhenFinishedLoading();
        MenuGate.Open(ClosedBy.Leaving);
    }

    private void ReturnFromLevel()
    {
        Log.Info("COMING FROM GAME");
        m_comingFromGame = false;
        HardDisableAllPages();
        InGameUIManager.Instance.StartTotalFadeIn(1.5f, false);
        InGameUIManager.Instance.ResetBars();
        // The reset above already counts the main menu as open though nothing is shown, so there
        // is no page to hide or wait for.
        pages.SwitchTo(UIContext.MAIN_MENU, hidesCurrent: false);
    }

    private void StartWhenFinishedLoading()
    {
        Session.HadMenu = true;
        SeasonChoice.Check();
        Initialize();
        GameProgress.MostAmmo.SaveDefault();
        GameSettings.SensitivityX.SaveDefault();
        GameSettings.SensitivityY.SaveDefault();
        InGameUIManager.Instance.Init();
        LoadControls();
        OptionsController.Instance?.RestoreValuesFromSave();
        Get<PictureCheck>()!.Begin();
        MusicManager.Instance.Init();
        InGameUIManager.Instance.StartTotalFadeIn(3, false);
        CallLater(nameof(ShowMainMenuNow), 0.1f);
        CallLater(nameof(TimeoutPleaseWait), 8);
    }

    private void Initialize()
    {
        GameProgress.LastVersion.Value = VersionLabel.Version;
        GameSettings.ShowInterface.SaveDefault();
        Session.IsDeveloping = false;
        HardDisableAllPages();
        Session.IsNewGame = m_gameIsQuitting = false;
    }

    internal void ShowMainMenuNow()
    {
        // Cleared before launching, so a later run of this start-up shows the menu instead of
        // launching the scene again.
        if (AskedFor is { } scene)
        {
            AskedFor = null;
            LaunchAskedFor(scene);
            return;
        }
        Log.Info("Showing main menu");
        pages.SwitchTo(UIContext.MAIN_MENU, hidesCurrent: false);
    }

    /// <summary>Invalid bindings and positions are reset, and the player is told.</summary>
    private void LoadControls()
    {
        // Both checks run before the condition, because || would skip the second once the first
        // had failed. One notice covers both.
        var keysAreSound = InputActionsSingleton.Instance.LoadCustomBindings();
        var placesAreSound = ControlPlaces.Check();
        if (!keysAreSound || !placesAreSound)
            questions.Tell(new Question("DamagedControls_Title", "DamagedControls_Content") { Buttons = [Command.OK] });
    }
}
