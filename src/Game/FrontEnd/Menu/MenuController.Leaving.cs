namespace Velorn.Game.FrontEnd;

/// <summary>Leaving for the main menu, for the title, or exiting.</summary>
public sealed partial class MenuController
{
    /// <summary>The next chapter is not part of this edition.</summary>
    private static readonly Question endOfEdition = new("Alpha_PE_FinishedUntilNextChapters_Title", "Alpha_PE_FinishedUntilNextChapters_Content")
    {
        Context = UIContext.EA_CHAPTER2_FINISHED_POPUP, Buttons = [ButtonController.Type.OK],
    };

    private static bool m_gameIsQuitting;

    private Routine? returnToTitleRoutine;

    public void ReturnToMainMenu()
    {
        LeaveForMenuOrTitle();
        m_comingFromGame = true;
        StopRoutine(nameof(ReturnToMainMenuRoutine));
        StartRoutine(ReturnToMainMenuRoutine());
    }

    /// <summary>A notice, as the player may want to look for the copy that was kept.</summary>
    public void NotifyLostPlace(bool isSaveKept)
    {
        questions.Tell(new Question("LostPlace_Title", isSaveKept ? "LostPlace_Content" : "LostPlace_NotKept") { Buttons = [ButtonController.Type.OK] });
        ReturnToMainMenu();
    }

    /// <summary>Restarts everything from the boot scene: the save is read again and the front-end rebuilt.</summary>
    public void ReturnToTitleRequested()
    {
        Log.Info("Return to title menu requested!");
        if (returnToTitleRoutine != null)
            return;
        LeaveForMenuOrTitle();
        Time.Scale = 1;
        returnToTitleRoutine = StartRoutine(ReturnToTitleRoutine());
    }

    /// <summary>Repeated requests are ignored.</summary>
    public void ExitGame()
    {
        if (m_gameIsQuitting)
            return;
        Log.Info("Exit Game Requested");
        m_gameIsQuitting = true;
        InGameUIManager.Instance.StartTotalFadeOut(3, true);
        pages.Hide();
        StartRoutine(ExitGameRoutine());
    }

    /// <summary>Blocks input, fades out, and silences the level.</summary>
    private void LeaveForMenuOrTitle()
    {
        Session.IsLeaving = true;
        Session.IsInEditor = false;
        HalloweenManager.Instance?.ExitHalloween();
        XmasManager.Instance?.ExitXmas();
        MenuGate.Close(ClosedBy.Leaving);
        loading.Stop();
        pages.CancelSwitch();
        questions.Forget();
        MusicManager.Instance.PlayMenuMusic(1);
        var hud = InGameUIManager.Instance;
        // After an ending it is dark already, and the last picture must not show again.
        if (ScreenFade.IsComplete)
            hud.GoDark();
        ScreenFade.Clear();
        Controls.ForgetVisit();
        hud.PrepareForQuickLoad();
        hud.HideCycleCount();
        hud.HideIterationCount();
        hud.DeleteSoulEffectsObject();
        hud.SetWidgetFadesVisible(true);
        hud.StartTotalFadeOut(4, true);
        if (Controls.Instance is not { } player)
            return;
        player.hints.Clear();
        player.hints.RemoveHelpPage();
        player.SaveAnalyticsValues();
        player.DisableAllDebugFeatures();
    }

    private IEnumerator<Wait> ReturnToMainMenuRoutine()
    {
        pages.Hide();
        yield return Wait.RealSeconds(MenuPages.HideTime + 0.3f);
        LetGoOfPlayer();
        World.Scenes.Load(GameScene.Menu);
    }

    private IEnumerator<Wait> ReturnToTitleRoutine()
    {
        m_comingFromGame = false;
        pages.Hide();
        yield return Wait.RealSeconds(MenuPages.HideTime + 0.6f);
        m_gameState = GameState.NONE;
        LetGoOfPlayer();
        yield return Wait.RealSeconds(0.5f);
        World.Scenes.Load(GameScene.Boot);
        VelornSave.Instance?.Object.Destroy();
        yield return Wait.NextFrame;
        InGameUIManager.Instance.Object.Destroy();
        Object.Destroy();
    }

    private IEnumerator<Wait> ExitGameRoutine()
    {
        yield return Wait.RealSeconds(MenuPages.HideTime);
        World.Quit();
    }

    private static void LetGoOfPlayer()
    {
        if (Controls.Instance is not { } player)
            return;
        player.SetPause(false);
        player.buttons.ShowPause(false);
        player.CancelAllPlans();
        // The health bar could still be opened until now.
        InGameUIManager.Instance.ShowHealthBar(false, force: true);
    }
}
