using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// The main menu, which is the pause menu too: a column of buttons, and small ones in the
/// corner. Further items are on two sub-pages; a sub-page with a single item is replaced by that item.
/// </summary>
public sealed class MainPage : MenuPage
{
    private const float RowDistance = Theme.RowHeight + Theme.Gap;
    private const float FirstRow = GameTitle.Height - 200;

    private static readonly Vector2 cornerButton = new(230, Theme.RowHeight);

    private readonly Dictionary<MenuItem, SceneObject> cornerButtons = [];

    public SceneObject m_largeButtonsHolder = null!;
    public SceneObject m_smallButtonsHolder = null!;
    public SceneObject m_resumeButton = null!;
    public SceneObject m_newGameButton = null!;
    public SceneObject m_lastCheckpointButton = null!;
    public SceneObject m_restartLevelButton = null!;
    public SceneObject m_optionsButton = null!;
    public SceneObject m_exitButton = null!;

    /// <summary>Beside the resume button: the level that it leads to.</summary>
    public Label levelToResumeLabel = null!;

    private Label otherWayLabel = null!;
    private SceneObject playButton = null!;
    private SceneObject collectionButton = null!;
    private LocalisedLabel title = null!;
    private SceneObject greeting = null!;
    private SceneObject version = null!;

    public override string Title => "Main menu";

    public override MenuController.UIContext Context => MenuController.UIContext.MAIN_MENU;

    protected override SceneObject? FirstButton => m_resumeButton.Active ? m_resumeButton : m_newGameButton;

    public override void Build()
    {
        title = GameTitle.Build(Object);
        (greeting, version) = (AddGreeting(), AddVersion());
        var column = m_largeButtonsHolder = new SceneObject("Buttons", Object) { LocalPosition = new Vector3(0, FirstRow, 0) };
        column.Add<Area>(area => area.Size = WidgetBuilding.ButtonSize);
        column.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        column.Add<Grid>(grid => grid.CellHeight = RowDistance);
        m_resumeButton = column.AddCommand(Command.RESUME, "Resume");
        m_newGameButton = column.AddCommand(Command.NEW_GAME, "NewGame");
        m_lastCheckpointButton = column.AddCommand(Command.LAST_CHECKPOINT, "ReloadLastCheckpoint_Title");
        m_restartLevelButton = column.AddCommand(Command.RESTART_LEVEL, "RestartCurrentLevel_Title");
        playButton = column.AddCommand(Command.NONE, "MorePlay");
        otherWayLabel = AddNote(playButton);
        collectionButton = column.AddCommand(Command.NONE, "Collection");
        m_optionsButton = column.AddCommand(Command.OPTIONS, "Options");
        m_exitButton = column.AddCommand(Command.EXIT, "Exit");
        levelToResumeLabel = AddNote(m_resumeButton);
        // It can begin with a player's name.
        levelToResumeLabel.UsesMarkup = false;

        var corner = m_smallButtonsHolder = new SceneObject("Corner", Object);
        corner.Add<Area>(area => area.Size = cornerButton);
        corner.Add<Anchors>(anchors => (anchors.Right, anchors.Top) = (new Anchor(1, -Theme.Margin), new Anchor(1, -Theme.Margin)));
    }

    /// <summary>Four fingers on the main menu: from then on it offers all chapters, and the settings offer the developer mode.</summary>
    protected override void OnFrame()
    {
        if (OptionsController.ShowDebugModeOption || FrontEnd.m_uiContext != MenuController.UIContext.MAIN_MENU || World.Input.Touches.Count < 4)
            return;
        OptionsController.ShowDebugModeOption = true;
        Show();
    }

    protected override void OnShow()
    {
        var isPaused = FrontEnd.IsInPauseMenu();
        title.Key = isPaused ? "Paused" : "Game_Title";
        greeting.SetActive(!isPaused);
        version.SetActive(!isPaused);
        m_newGameButton.SetActive(!isPaused);
        otherWayLabel.Text = isPaused ? "" : TellOtherWay();
        m_exitButton.Caption().Get<LocalisedLabel>()!.Key = isPaused ? "BackToMenu" : "Exit";
        if (isPaused)
            ConfigureMenuForPause();
        else
            ConfigureMenuForMainMenu();
        ShowGroup(playButton, MenuPlace.Play);
        ShowGroup(collectionButton, MenuPlace.Collection);
        ShowCorner();
    }

    private void ConfigureMenuForMainMenu()
    {
        var canResume = StoryStart.CanGoOn;
        m_resumeButton.SetActive(canResume);
        levelToResumeLabel.Text = canResume ? TellWhoseGame() + TellLevelToResume() : "";
        m_lastCheckpointButton.SetActive(false);
        m_restartLevelButton.SetActive(false);
    }

    private void ConfigureMenuForPause()
    {
        var isBeside = World.Scenes.IsIn(GameScene.LevelEditor) || World.Scenes.IsIn(GameScene.Bonus);
        var level = World.Scenes.Active();
        m_resumeButton.SetActive(true);
        levelToResumeLabel.Text = isBeside ? Utils.GetLoc(World.Scenes.Active.Name) : level.IsStory ? TellLevelToResume() : Utils.GetLoc(level.Title);
        // A round has no checkpoints.
        m_lastCheckpointButton.SetActive(!isBeside && !level.IsEvent);
        m_restartLevelButton.Caption().Get<LocalisedLabel>()!.Key = level.IsEvent ? "RestartRound_Title" : "RestartCurrentLevel_Title";
        m_restartLevelButton.SetActive(!isBeside);
    }

    /// <summary>Leads to the group's page, or directly to its only item.</summary>
    private static void ShowGroup(SceneObject button, MenuPlace place)
    {
        var items = FrontEnd.items.At(place);
        button.SetActive(items.Count > 0);
        if (items.Count == 0)
            return;
        var (text, command) = items.Count == 1 ? (items[0].Text, items[0].Command) : FrontEnd.items.GroupAt(place);
        (button.Name, button.Get<ButtonController>()!.m_type) = (text, command);
        button.Caption().Get<LocalisedLabel>()!.Key = text;
    }

    /// <summary>Also shows how many hints are left for the current puzzle.</summary>
    public void ShowCorner()
    {
        var items = FrontEnd.items.At(MenuPlace.Corner);
        foreach (var button in cornerButtons.Values)
            button.SetActive(false);
        foreach (var (i, item) in items.Index())
        {
            if (!cornerButtons.TryGetValue(item, out var button))
                button = cornerButtons[item] = m_smallButtonsHolder.AddCommand(item.Command, item.Text, cornerButton);
            if (item.Command == Command.CHANGE_GPG_SAVE_SLOT)
                NamePlayer(button);
            else if (item.Command == Command.HELP)
                CountHints(button);
            button.SetActive(true);
            button.LocalPosition = new Vector3((i + 1 - items.Count) * (cornerButton.X + Theme.Gap), 0, 0);
        }
        RepositionLargeButtons();
    }

    /// <summary>The number is that of the sign in the game. The word beside it makes room, however long it is.</summary>
    private static void CountHints(SceneObject button)
    {
        const float Room = 50;
        var label = button.FindChild("Left")?.Get<Label>() ?? button.AddLabel("Left", "", new Vector2(Room, 44), new Vector2((cornerButton.X - Room) / 2 - 10, 0));
        var counts = FrontEnd.HintsCounter > 0;
        label.Text = counts ? FrontEnd.HintsCounter.ToString() : "";
        var word = button.Caption();
        (word.Width, word.Object.LocalPosition) = (cornerButton.X - 2 * Theme.Gap - (counts ? Room : 0), new Vector3(counts ? -Room / 2 : 0, 0, 0));
    }

    /// <summary>Below its text, the button says who is playing.</summary>
    private static void NamePlayer(SceneObject button)
    {
        var service = AchievementsController.service;
        var player = service.IsSignedIn ? service.PlayerName : Utils.GetLoc("NoProfile");
        if (button.FindChild("Player") is not { } name)
        {
            var label = button.AddLabel("Player", "", new Vector2(cornerButton.X - 2 * Theme.Gap, 28), new Vector2(0, -19));
            (label.FontSize, label.Overflow, label.UsesMarkup) = (Theme.SmallSize, TextOverflow.Shrink, false);
            name = label.Object;
        }
        name.Get<Label>()!.Text = player;
        // A little smaller, so that letters like "y" stay clear of the name.
        var word = button.Caption();
        (word.FontSize, word.Object.LocalPosition) = player.Length > 0 ? (Theme.SmallSize + 4, new Vector3(0, 15, 0)) : (Theme.TextSize, Vector3.Zero);
    }

    /// <summary>Positions the visible buttons and sets their navigation by keys.</summary>
    public void RepositionLargeButtons()
    {
        m_largeButtonsHolder.Get<Grid>()!.LayOut();
        var column = WaysOf(m_largeButtonsHolder);
        var corner = WaysOf(m_smallButtonsHolder);
        Link(column, (ways, above, below) => (ways.Up, ways.Down, ways.Right) = (above ?? corner.FirstOrDefault()?.Object, below, corner.FirstOrDefault()?.Object));
        Link(corner, (ways, left, right) => (ways.Left, ways.Right, ways.Down) = (left ?? column[0].Object, right, column[0].Object));
    }

    private static void Link(KeyNavigation[] all, Action<KeyNavigation, SceneObject?, SceneObject?> link)
    {
        for (var i = 0; i < all.Length; i++)
        {
            all[i].Constraint = NavigationConstraint.Explicit;
            link(all[i], all.ElementAtOrDefault(i - 1)?.Object, all.ElementAtOrDefault(i + 1)?.Object);
        }
    }

    private static KeyNavigation[] WaysOf(SceneObject holder) =>
        [.. holder.Children.Where(child => child.Active).Select(child => child.Get<KeyNavigation>()!)];

    /// <summary>While nobody is signed in, it may be anybody's.</summary>
    private static string TellWhoseGame() =>
        !AchievementsController.service.IsSignedIn && OwnSlot.Current.Slot is { PlayerName: var name } ? $"{name} | " : "";

    /// <summary>In two lines, as there is no room for one beside the button.</summary>
    private static string TellLevelToResume()
    {
        var level = IsInSameChapter ? Journey.PlaceName(GameProgress.Level.Value, GameProgress.Checkpoint.Value) : Utils.GetLoc("Chapter " + GameProgress.Level.Value);
        if (Session.IsSingleChapter)
            return $"{level}\n{Utils.GetLoc("PlayingIndividualChapter")}";
        return GameProgress.IsNewGamePlus.Value
            ? $"{level}\n{Utils.GetLoc("NewGamePlus_Playthrough").Replace("{0}", $"{GameProgress.Round.Value}")}"
            : level;
    }

    /// <summary>The journey that waits is in the chapter that he is in, too: the chapter's name alone does not tell which is which.</summary>
    private static bool IsInSameChapter => WaitingJourney.HasOwnButton && WaitingJourney.Level == GameProgress.Level.Value;

    /// <summary>What waits behind the button. A journey that was left is named, so that nobody takes it for lost.</summary>
    private static string TellOtherWay() =>
        WaitingJourney.HasOwnButton ? $"{Utils.GetLoc(WaitingJourney.WayBack)}\n{(IsInSameChapter ? Journey.PlaceName(WaitingJourney.Level, WaitingJourney.Checkpoint) : Utils.GetLoc("Chapter " + WaitingJourney.Level))}"
        : StoryEnd.OneIsLeft ? Utils.GetLoc("OtherWay_About")
        : "";

    private SceneObject AddGreeting()
    {
        var greeting = Object.AddLabel("Greeting", "", new Vector2(740, 50), new Vector2(0, GameTitle.Height - 100), TextAlignment.Left);
        (greeting.FontSize, greeting.Colour, greeting.Shadow) = (Theme.SmallSize, Theme.Dust, 0.8f);
        greeting.Object.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        greeting.Object.Add<LocalisedLabel>();
        greeting.Object.Add<WelcomeOrWelcomeBack>();
        return greeting.Object;
    }

    private SceneObject AddVersion()
    {
        var version = Object.AddLabel("Version", "", new Vector2(300, 40), alignment: TextAlignment.Left);
        (version.FontSize, version.Colour, version.Shadow) = (Theme.SmallSize, Theme.Dust.WithAlpha(0.5f), 0);
        version.Object.Add<Anchors>(anchors =>
            (anchors.Left, anchors.Bottom) = (new Anchor(GameTitle.Left), new Anchor(0, 2 * Theme.Gap)));
        version.Object.Add<VersionLabel>();
        return version.Object;
    }

    /// <summary>On the dark wall, and not half on the bright picture beside it.</summary>
    private static Label AddNote(SceneObject button)
    {
        const float WallEnds = 0.57f;
        var note = button.AddLabel("Note", "", WidgetBuilding.ButtonSize, alignment: TextAlignment.Left);
        note.Object.Add<Anchors>(anchors =>
        {
            anchors.Left = new Anchor(1, 2 * Theme.Gap, button);
            anchors.Right = new Anchor(WallEnds, -Theme.Gap, button.GetInParents<InterfaceRoot>()!.Object);
            // In a narrow window a chapter's name would run down letter by letter.
            anchors.LeastWidth = 300;
        });
        // A panel of its own, so that it does not darken when the button is highlighted.
        note.Object.Add<Panel>();
        (note.FontSize, note.Shadow) = (Theme.SmallSize, 0.8f);
        return note;
    }
}
