namespace Velorn.Game.FrontEnd;

/// <summary>Starting and resuming. What it writes into the save is in <see cref="StoryStart"/>.</summary>
public sealed partial class MenuController
{
    /// <summary>The checkpoint of the last chapter from which both endings are near.</summary>
    private const string BeforeTheDoors = "Room2";

    /// <summary>The scene named on the command line.</summary>
    public static GameScene? AskedFor { get; set; }

    public void SetIsInChapterMode(bool state)
    {
        if (state && Controls.Instance == null)
            Session.IsDeveloping = false;
        Session.IsSingleChapter = state;
    }

    /// <summary>Asks first when progress could be lost.</summary>
    public void SelectAppropriateNewGameAction(bool newGamePlus)
    {
        Session.KeepsUpgrades = newGamePlus;
        if (newGamePlus)
            questions.Ask("NewGamePlusExplanation", NewGameConfirmed, context: UIContext.NEW_GAME_CONFIRMATION_POPUP);
        else if (IsLeftToGuest && StoryStart.WouldLosePlace)
            questions.Ask(new Question("NewGameWithSave_Title", "NewGameAsGuest") { Context = UIContext.NEW_GAME_CONFIRMATION_POPUP, Agreed = () => BeginAsGuest(NewGameConfirmed) });
        else if (IsLeftToGuest)
            BeginAsGuest(NewGameConfirmed);
        else if (StoryStart.WouldLosePlace && StoryStart.CanGoOn)
            questions.Ask("NewGameWithSave", NewGameConfirmed, context: UIContext.NEW_GAME_CONFIRMATION_POPUP);
        else
            NewGameConfirmed();
    }

    /// <summary>Somebody has signed out, and what is here is still his, also when he has not begun a game yet.</summary>
    private static bool IsLeftToGuest => !AchievementsController.service.IsSignedIn && VelornSave.SlotOfSave != "" && !VelornSave.IsOfGuest;

    /// <summary>His place stays as it is, and the new game is another player's.</summary>
    private void BeginAsGuest(Action start)
    {
        // Pressed twice, it makes one guest.
        if (!AchievementsController.Choice.StartsEmpty)
            StartRoutine(BeginInNewPlace(start));
    }

    private IEnumerator<Wait> BeginInNewPlace(Action start)
    {
        var before = Profile.Current;
        AchievementsController.BeginAsGuest();
        yield return Wait.Until(() => !AchievementsController.Choice.StartsEmpty && IsAtRest);
        if (Profile.Current != before)
            start();
    }

    private void NewGameConfirmed() =>
        pages.SwitchTo(UIContext.LOADING, LaunchNewGameNow, delay: 0.2f);

    private void LaunchNewGameNow()
    {
        Report("Started New Game");
        StoryStart.BeginGame(Session.KeepsUpgrades);
        Session.IsNewGame = true;
        SetIsInChapterMode(false);
        AsynchronousLoad((int)GameScene.Level1);
    }

    public void SelectAppropriateResumeAction()
    {
        if (Session.IsLeaving)
            return;
        if (m_gameState == GameState.PAUSE)
        {
            if (m_uiContext == UIContext.PAUSE)
                keys.GoOn();
            Controls.Instance?.CancelAnyCurrentShot();
        }
        else if (m_gameState == GameState.MAIN_MENU)
        {
            LaunchResumeGame();
        }
    }

    private void LaunchResumeGame()
    {
        Session.IsDeveloping = false;
        // He is still in the first room, so the introduction plays again.
        Session.IsNewGame = StoryStart.HasOnlyBegun;
        Launch(GameScenes.OfLevel(GameProgress.Level.Value));
    }

    private void ChooseChapter(int chapter) => LeaveJourneyFor(() => ReplayChapter(chapter));

    /// <summary>Goes on before the two doors, for whoever has been through one of them, or where he left that way last time.</summary>
    private void TakeOtherWay()
    {
        if (WaitingJourney.IsOtherWay)
            ReturnToWaitingJourney();
        else
            LeaveJourneyFor(GoToTheDoors);
    }

    /// <summary>The journey under way waits meanwhile. Where it can't, because another one waits, it would be lost: that is asked first.</summary>
    private void LeaveJourneyFor(Action start)
    {
        if (StoryStart.CanJourneyWait)
        {
            WaitingJourney.Leave();
            start();
        }
        else if (StoryStart.HasGame)
        {
            questions.Ask(new Question("ReplayChapter_Title", Utils.GetLoc("ReplayChapter_Content", Journey.PlaceName(GameProgress.Level.Value, GameProgress.Checkpoint.Value))) { Agreed = start });
        }
        else
        {
            start();
        }
    }

    private void ReturnToWaitingJourney()
    {
        StoryStart.ForgetQuickSaves();
        WaitingJourney.Exchange();
        LaunchResumeGame();
    }

    private void GoToTheDoors()
    {
        // Both doors are open, whichever he opened last time.
        GameProgress.StageLawn.Forget();
        ReplayChapter(StoryStart.LastChapter, BeforeTheDoors);
    }

    /// <summary>Starts a chapter from its beginning, or from a later place.</summary>
    public void ReplayChapter(int chapter, string checkpoint = Journey.StartCheckpoint)
    {
        if (World.Scenes.Find(GameScenes.OfLevel(chapter)) is not { } level)
            return;
        pages.SwitchTo(UIContext.LOADING, () =>
        {
            StoryStart.BeginChapter(level, checkpoint);
            SetIsInChapterMode(chapter > 1);
            AsynchronousLoad((int)level.Scene);
        });
        // By its name one may also begin a chapter that one does not know yet.
        if (StoryEnd.IsKnown || GameProgress.HasAchieved($"chapter{chapter}Complete").Value)
            AchievementsController.Instance.Unlock("rate");
        Report("Start Chapter from Selection", ("Level", $"Level{chapter}_PC"));
    }

    /// <summary>
    /// Starts a scene directly from the menu's first start. Only chapters have a place in the journey: the one he is in goes on,
    /// and another one is begun as on the chapters' page. Where it would take a place, the menu asks.
    /// </summary>
    private void LaunchAskedFor(GameScene scene)
    {
        if (World.Scenes.Find(scene) is not { IsStory: true } chapter || chapter.Number == GameProgress.Level.Value)
            Launch(scene);
        else if (!StoryStart.HasGame && IsLeftToGuest)
            pages.SwitchTo(UIContext.MAIN_MENU, () => BeginAsGuest(() => ReplayChapter(chapter.Number)), hidesCurrent: false);
        else if (StoryStart.CanJourneyWait || !StoryStart.HasGame)
            ChooseChapter(chapter.Number);
        else
            pages.SwitchTo(UIContext.MAIN_MENU, () => ChooseChapter(chapter.Number), hidesCurrent: false);
    }

    private void Launch(GameScene scene) =>
        pages.SwitchTo(UIContext.LOADING, () => AsynchronousLoad((int)scene));

    /// <summary>Event levels don't change the story's progress.</summary>
    public void StartHalloweenEvent() => Launch(GameScene.Halloween);

    public void StartXmasEvent() => Launch(GameScene.Christmas);

    private void LaunchLevelEditor()
    {
        if (!World.Scenes.Has(GameScene.LevelEditor))
            return;
        Session.IsInEditor = true;
        pages.SwitchTo(UIContext.NONE, () =>
        {
            m_gameState = GameState.IN_GAME;
            World.Scenes.Load(GameScene.LevelEditor);
        });
    }

    /// <summary>It says whose game it is: he may have signed out.</summary>
    public void ResetSavePressed() =>
        questions.Ask(new Question("ResetSave_Title", $"{OwnSlot.Current.Slot?.PlayerName}\n{Utils.GetLoc("ResetSave_Content")}".Trim()) { Agreed = ResetSaveConfirmed });

    private void ResetSaveConfirmed()
    {
        if (!VelornSave.EraseEverything())
        {
            TellSavingTrouble();
            return;
        }
        // Restarts the menu as for a new player.
        HardDisableAllPages();
        World.Scenes.Load(GameScene.Menu);
    }

    private void Report(string what, params (string, object)[] more) => World.Analytics.Send(what,
    [
        .. more, ("Run", GameProgress.Round.Value), ("Language", World.Texts.Language),
        ("Joystick Type", Controls.cameraJoystickType.ToString()), ("Speedrun", OptionsController.speedRunMode),
    ]);
}
