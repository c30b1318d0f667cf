using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>The table of commands: every button of the menu runs one of these.</summary>
public sealed partial class MenuController
{
    /// <summary>Seconds of play that nobody minds doing again.</summary>
    private const float LittleToLose = 60;

    private readonly Dictionary<Command, Action> commands = [];

    /// <summary>For commands of single pages.</summary>
    public void AddCommand(Command type, Action action) => commands[type] = action;

    private void AddCommands()
    {
        // For buttons with an action of their own, which only need the sound.
        AddCommand(Command.NONE, () => { });
        AddCommand(Command.RESUME, SelectAppropriateResumeAction);
        AddCommand(Command.NEW_GAME, () => SelectAppropriateNewGameAction(false));
        AddCommand(Command.NEW_GAME_PLUS, () => SelectAppropriateNewGameAction(true));
        AddCommand(Command.LAST_CHECKPOINT, LoadLastCheckpointRequest);
        AddCommand(Command.RESTART_LEVEL, RestartCurrentLevelRequest);
        AddCommand(Command.CHAPTER_1, () => ChooseChapter(1));
        AddCommand(Command.CHAPTER_2, () => ChooseChapter(2));
        AddCommand(Command.CHAPTER_3, () => ChooseChapter(3));
        AddCommand(Command.CHAPTER_4, () => ChooseChapter(4));
        AddCommand(Command.CHAPTER_5, () => ChooseChapter(5));
        AddCommand(Command.OTHER_WAY, TakeOtherWay);
        AddCommand(Command.OTHER_JOURNEY, ReturnToWaitingJourney);
        AddCommand(Command.BONUS, () =>
        {
            World.Analytics.Send("BonusPressed", ("Bonus Access", "Yes"));
            Launch(GameScene.Bonus);
        });
        AddCommand(Command.HALLOWEEN, StartHalloweenEvent);
        AddCommand(Command.XMAS, StartXmasEvent);
        AddCommand(Command.LEVEL_EDITOR, LaunchLevelEditor);
        AddCommand(Command.TAB_GAME_OPTIONS, () => pages.Of<OptionsPage>().SwitchToTab(OptionsPage.Tabs.GAME));
        AddCommand(Command.TAB_CONTROLS_OPTIONS, () => pages.Of<OptionsPage>().SwitchToTab(OptionsPage.Tabs.CONTROLS));
        AddCommand(Command.TAB_GRAPHICS_OPTIONS, () => pages.Of<OptionsPage>().SwitchToTab(OptionsPage.Tabs.GRAPHICS));
        AddCommand(Command.RESET_SAVE, ResetSavePressed);
        AddCommand(Command.HELP, HelpRequest);
        AddCommand(Command.HELP_PAGE, () => AskForHelpPage(null));
        AddCommand(Command.PRIVACY, ShowPrivacyPolicy);
        AddCommand(Command.DOWNLOAD_LAST_FILE, () => rewards.Close());
        AddCommand(Command.CHANGE_GPG_SAVE_SLOT, ChangeGPGSaveSlotRequested);
        AddCommand(Command.SIGN_OUT, () => questions.Ask("SignOut", SignOutForGood));
        AddCommand(Command.SIGN_IN, ChangeGPGSaveSlotRequested);
        AddCommand(Command.REFRESH_LBS, () => BestTimes.Refresh(true));
        AddCommand(Command.SWITCH_PROFILES, NormalChangeProfileRequested);
        AddCommand(Command.OK, questions.Agree);
        AddCommand(Command.YES, questions.Agree);
        AddCommand(Command.NO, SelectAppropriateBackAction);
        AddCommand(Command.BACK, SelectAppropriateBackAction);
        AddCommand(Command.CANCEL, SelectAppropriateCancelAction);
        AddCommand(Command.EXIT, SelectAppropriateExitAction);
        AddSecondCommands();
    }

    public void ButtonPressed(Command type, AudioClip? soundToPlay)
    {
        if (!MenuGate.IsOpen)
            return;
        PlayUISound(soundToPlay);
        if (Session.IsDeveloping)
            Log.Info(type + " button clicked");
        if (commands.TryGetValue(type, out var command))
            command();
        else
            Log.Warn("No action defined for pressed button " + type);
    }

    internal void Press(ButtonController button)
    {
        pages.LastPressed = button.Object;
        // Back, no and cancel have another sound.
        var leadsBack = button.m_type is Command.BACK or Command.NO or Command.CANCEL or Command.EXIT;
        ButtonPressed(button.m_type, button.m_pressSound ?? (leadsBack ? null : pressSound));
    }

    /// <summary>One step back: closes a question, a page or the pause menu; in the main menu, exits the game.</summary>
    public void SelectAppropriateBackAction()
    {
        if (Session.IsLeaving)
            return;
        if (World.Interface.OpenList is { } list)
            list.Close();
        else if (questions.IsOpen)
            questions.Refuse();
        else if (m_uiContext == UIContext.MAIN_MENU)
            ExitGame();
        else if (m_uiContext == UIContext.PAUSE)
            keys.GoOn();
        else if (pages.InFront is { } page && !page.GoBackWithin())
            pages.SwitchTo(page.Above);
        PlayOnce(hidePageSound);
    }

    /// <summary>The same as "back", but never exits the game.</summary>
    public void SelectAppropriateCancelAction()
    {
        if (m_uiContext is not (UIContext.MAIN_MENU or UIContext.NONE or UIContext.LOADING) || questions.IsOpen)
            SelectAppropriateBackAction();
    }

    public void SelectAppropriateExitAction()
    {
        if (Session.IsLeaving)
            return;
        PlayOnce(hidePageSound);
        if (m_gameState == GameState.PAUSE && LevelEditorController.Instance is { HasUnsavedWork: true } editor)
        {
            questions.Ask("LeaveUnsavedLevel", () =>
            {
                editor.GiveUpUnsavedWork();
                ReturnToMainMenu();
            });
        }
        else if (m_gameState == GameState.PAUSE && Journey.Current is { Level.IsStory: true, Stay.Unsaved: > LittleToLose })
            questions.Ask(new Question("BackToMenu", "LeaveLevel_Content") { Agreed = ReturnToMainMenu });
        else if (m_gameState == GameState.PAUSE)
            ReturnToMainMenu();
        // Its button lies where the pause page had the one that led here.
        else if (m_gameState == GameState.MAIN_MENU && World.Interface.HasMouseRested)
            questions.Ask(new Question("Exit", "ExitGame_Content") { Agreed = ExitGame });
        else if (m_gameState == GameState.MAIN_MENU)
            ExitGame();
    }

    /// <summary>Shows or hides the settings page.</summary>
    public void DisplayOptions(bool show, bool force)
    {
        var context = show ? UIContext.OPTIONS_PAGE : force ? UIContext.NONE : pages.Home;
        pages.SwitchTo(context, hidesCurrent: show || !force, delay: force ? 0 : 0.05f);
    }
}
