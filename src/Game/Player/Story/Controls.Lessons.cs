/*
 * Shows and ends the lessons on moving, looking, jumping and shooting, mostly through
 * guiController's text layers and partly through HUD cards. They are chained by delayed calls:
 * ending the Moving lesson starts the Camera lesson, and picking up the taser leads to the Gun
 * lesson, which FirstSwitchTazed ends. Many steps tolerate a missing guiController or
 * gunController and then do only the rest of their work.
 */
namespace Velorn.Game.Player;

/// <summary>The lessons of the first chapter, and the touch layer that shows their texts.</summary>
public sealed partial class Controls
{
    public void ShowTutorialNow(string type)
    {
        if (type == "Jump")
            TeachJumping();
        // Jumping is taught by its own card and dialog, and HealthBar gets no text here.
        if (type is "Jump" or "HealthBar")
            return;
        var key = type + DeviceInUse.TextEnding;
        // A text for the device in use wins; otherwise the mobile one is taken. For "Moving"
        // without such a text the key is "Moving_Mobile".
        var text = Utils.GetLoc(World.Texts.Has(key) ? key : type + "_Mobile");
        guiController?.ShowTutorial(type, text, false);
    }

    private void TeachJumping()
    {
        HideHealthTutorial();
        health.ShowBar(false);
        PlayDialog(["Dialog_08", "Dialog_09"], canRepeat: true);
        // The platform and the device in use are separate questions: on a mobile platform without
        // touch in use, both the jump help and the JUMP card are shown.
        if (Utils.isMobilePlatform)
        {
            Hud.ShowMobileControls(true);
            Hud.jumpHelpAuthorized = true;
            Hud.ShowJumpHelp(true, false);
        }
        if (!DeviceInUse.IsTouch)
            Hud.ShowTutorial(InGameUIManager.Tutorials.JUMP);
    }

    internal void HideHealthTutorial() => Hud.HideTutorial(InGameUIManager.Tutorials.HEALTH, true);

    public void RemoveTutorialNow(string type)
    {
        if (guiController.Exists() && guiController.IsActiveTutorial(type))
            guiController.RemoveTutorial(type);
        if (guiController?.activeScreenLayer == type)
            guiController.HideScreenLayer(type);
        // Half a second separates the two lessons, and the Camera layer comes up even in speed
        // runs, where only the dialog is left out.
        if (type == "Moving")
        {
            CallLater(nameof(ShowCameraTutorial), 0.5f);
            HideMovingLayer();
            if (!OptionsController.speedRunMode)
                PlayDialog(["Dialog_04", "Dialog_05"], canRepeat: true);
        }
        else if (type == "BlocSwitch")
        {
            PlayDialog(["Ridiculous1", "Ridiculous2", "Ridiculous3"], canRepeat: true);
        }
    }

    public void HideMovingLayer() => guiController?.HideScreenLayer("Moving");

    public void ShowMovingTutorial()
    {
        ShowTutorialNow("Moving");
        // The player sees the moving text for a second before he gets control.
        CallLater(nameof(CanNowMove), 1);
        landing.CountAnew();
    }

    /// <summary>
    /// Ends the hold that StartIntro took. The HUD and the play time start again here, so a path
    /// that skips this call leaves the player without control.
    /// </summary>
    public void CanNowMove()
    {
        view.Head.Get<CameraBumps>()?.ResetEverything();
        control.Give(HeldBy.Intro);
        Cinematics.ShowHud();
        PlayTimes.Current.Resume();
    }

    public void ShowCameraTutorial()
    {
        guiController?.ShowScreenLayer("Camera");
        // If the lesson is already over, the layer just shown is hidden again, and Accomplish
        // ticks an objective that is still active.
        if (firstLesson.IsOver)
            RemoveCameraTutorialNow();
        HideMoveTutorial();
    }

    public void RemoveCameraTutorialNow()
    {
        guiController?.HideScreenLayer("Camera");
        firstLesson.Accomplish();
    }

    public void ShowGunTutorial()
    {
        guiController?.ShowScreenLayer("Gun");
        guiController?.SetLayerScreenText("Gun");
        // Stored only when the device in use replaces touch, so seeing the lesson by touch does
        // not count.
        if (DeviceInUse.ReplacesTouch)
            GameProgress.KnowsTaserOnGamepad.Value = true;
    }

    private void TakeTaser(SceneObject pickup)
    {
        pickup.Send("Pickup");
        Notify(InGameUIManager.NotificationType.GunPickup);
        CallLater(nameof(ShowGunTutorial), 1.8f);
        // Tutorial mode stays on until FirstSwitchTazed turns it off. The single shot given below
        // is the one meant for the switch.
        SetTazerInTutorialMode(true);
        gunController?.SetAmmos(1, GameProgress.MostAmmo.Value);
    }

    /// <summary>The switch of the shooting lesson was hit: the lesson ends with an empty clip.</summary>
    public void FirstSwitchTazed()
    {
        SetTazerInTutorialMode(false);
        Hud.ShowTaserHideButton();
        // Requested before the check for the taser, so the objectives are ticked even when there
        // is no gunController.
        CallLater(nameof(AccomplishFirstSwitchObjective), 0.1f);
        if (gunController is not { } taser)
            return;
        taser.SetAmmos(0, GameProgress.MostAmmo.Value);
        // A laser display still pending is dropped; the ammo objective follows 5 seconds after the
        // clip was emptied.
        taser.CancelCalls(nameof(GunController.ShowLaserNow));
        taser.CallLater(nameof(GunController.ShowAmmoObjectiveNow), 5);
    }

    internal void AccomplishFirstSwitchObjective()
    {
        // The second one came with the shot itself, which may have hit at once.
        foreach (var objective in (ReadOnlySpan<string>)["ShootFirsTime", "ShootFirstSwitch"])
        {
            // Each objective is checked by itself, so one that is not active is not displayed as
            // done.
            if (Hud.HasActiveObjective(objective))
                Hud.DisplayObjective(objective, true, false, "", -1, false, "");
        }
    }

    internal void ShowFirstObjectiveNow() => guiController?.ActivateObjective("MoveForward", true);

    public void SetTazerInTutorialMode(bool state) => gunController?.SetTutorialMode(state);

    public void BonusInfoClicked() => FrontEnd?.PauseForHelp();

    public void RequestBonusHelp() => FrontEnd?.ShowHelp();

    /// <summary>The code of a keypad in the memories chapter is the player's year of birth.</summary>
    public void OnBirthYearChanged()
    {
        if (World.Find("VentKeycode")?.Get<BirthYearCombination>() is not { } code)
            return;
        // Disabled here, because it reads the year when it is enabled.
        code.Enabled = false;
        code.Enabled = true;
    }
}
