namespace Velorn.Game.FrontEnd;

/// <summary>
/// The main menu, which is the pause menu too: a column with the ways through the game, and a smaller one beside it
/// with what else there is. A button for something that does not exist in this edition stays away.
/// </summary>
public sealed class MainPage : MenuPage
{
    private const float RowDistance = Theme.RowHeight + Theme.Gap;
    private const float FirstRow = GameTitle.Height - 200;

    private static readonly Vector2 smallButton = new(250, Theme.RowHeight);

    public SceneObject m_largeButtonsHolder = null!;
    public SceneObject m_smallButtonsHolder = null!;
    public SceneObject helpButton = null!;
    public SceneObject m_resumeButton = null!;
    public SceneObject m_chaptersButton = null!;
    public SceneObject newGamePlusButton = null!;
    public SceneObject m_newGameButton = null!;
    public SceneObject m_lastCheckpointButton = null!;
    public SceneObject m_restartLevelButton = null!;
    public SceneObject m_bonusButton = null!;
    public SceneObject m_levelEditorButton = null!;
    public SceneObject m_taserCustomizationButton = null!;
    public SceneObject m_recordingsButton = null!;
    public SceneObject m_optionsButton = null!;
    public SceneObject m_exitButton = null!;

    /// <summary>Beside the resume button: where it leads.</summary>
    public Label levelToResumeLabel = null!;

    /// <summary>Beside the hint button: how many hints are left.</summary>
    public Label hintCounterLabel = null!;

    private LocalisedLabel title = null!;
    private SceneObject greeting = null!;
    private SceneObject version = null!;

    protected override SceneObject? FirstButton => m_resumeButton.Active ? m_resumeButton : m_newGameButton;

    public static MainPage Build(SceneObject frontEnd)
    {
        var page = new SceneObject("Main menu", frontEnd, active: false);
        page.Add<Panel>();
        var title = GameTitle.Build(page);
        var column = AddColumn(page, "Buttons", WidgetBuilding.ButtonSize, FirstRow, new Anchor(GameTitle.Left));
        // Beside the resume button stands what it leads to.
        var side = AddColumn(page, "More buttons", smallButton, FirstRow - RowDistance, new Anchor(1, Theme.Gap, column));
        return page.Add<MainPage>(made =>
        {
            (made.title, made.greeting, made.version) = (title, AddGreeting(page), AddVersion(page));
            (made.m_largeButtonsHolder, made.m_smallButtonsHolder) = (column, side);
            made.helpButton = column.AddCommand(ButtonController.Type.HELP, "Help");
            made.m_resumeButton = column.AddCommand(ButtonController.Type.RESUME, "Resume");
            made.m_chaptersButton = column.AddCommand(ButtonController.Type.CHAPTERS, "Chapters");
            made.newGamePlusButton = column.AddCommand(ButtonController.Type.NEW_GAME_PLUS, "NewGamePlus");
            made.m_newGameButton = column.AddCommand(ButtonController.Type.NEW_GAME, "NewGame");
            made.m_lastCheckpointButton = column.AddCommand(ButtonController.Type.LAST_CHECKPOINT, "ReloadLastCheckpoint_Title");
            made.m_restartLevelButton = column.AddCommand(ButtonController.Type.RESTART_LEVEL, "RestartCurrentLevel_Title");
            made.m_optionsButton = column.AddCommand(ButtonController.Type.OPTIONS, "Options");
            made.m_exitButton = column.AddCommand(ButtonController.Type.EXIT, "Exit");
            made.m_taserCustomizationButton = side.AddCommand(ButtonController.Type.TASER_CUSTOMIZATION, "TaserCustomization", smallButton);
            made.m_recordingsButton = side.AddCommand(ButtonController.Type.RECORDINGS, "Recordings", smallButton);
            made.m_bonusButton = side.AddCommand(ButtonController.Type.BONUS, "Bonus", smallButton);
            made.m_levelEditorButton = side.AddCommand(ButtonController.Type.LEVEL_EDITOR, "LevelEditor", smallButton);
            made.levelToResumeLabel = AddNote(made.m_resumeButton);
            made.hintCounterLabel = AddNote(made.helpButton);
        });
    }

    protected override void OnShow()
    {
        if (FrontEnd.IsInPauseMenu())
            ConfigureMenuForPause(FrontEnd);
        else
            ConfigureMenuForMainMenu(FrontEnd);
        Offer(m_optionsButton, FrontEnd.HasPage(MenuController.UIContext.OPTIONS_PAGE));
        Offer(m_taserCustomizationButton, FrontEnd.HasPage(MenuController.UIContext.TASER_CUSTOMIZATION) && FrontEnd.KnowsTaser());
        Offer(m_recordingsButton, FrontEnd.HasPage(MenuController.UIContext.RECORDINGS_REPLAY));
        RepositionLargeButtons();
    }

    private void ConfigureMenuForMainMenu(MenuController menu)
    {
        menu.CheckSaveForResume();
        menu.CheckSaveForFinished();
        title.Key = "Game_Title";
        Offer(greeting, true);
        Offer(version, true);
        var canResume = menu.HasGameToResume() && menu.GameToResumeIsValid();
        var isFinished = menu.GameFinishedOnce() || menu.m_debug || MenuController.DebugMode;
        Offer(m_resumeButton, canResume);
        levelToResumeLabel.Text = canResume ? TellLevelToResume(menu) : "";
        Offer(m_chaptersButton, isFinished);
        Offer(newGamePlusButton, isFinished);
        Offer(m_newGameButton, true);
        Offer(m_bonusButton, World.Scenes.Has(GameScene.Bonus));
        Offer(m_levelEditorButton, World.Scenes.Has(GameScene.LevelEditor));
        Offer(helpButton, false);
        Offer(m_lastCheckpointButton, false);
        Offer(m_restartLevelButton, false);
        SetText(m_exitButton, "Exit");
    }

    private void ConfigureMenuForPause(MenuController menu)
    {
        title.Key = "Paused";
        Offer(greeting, false);
        Offer(version, false);
        var isBonus = World.Scenes.IsIn(GameScene.Bonus);
        Offer(helpButton, Controls.HasDynamicHint());
        hintCounterLabel.Text = menu.HintsCounter.ToString();
        Offer(m_resumeButton, true);
        levelToResumeLabel.Text = TellLevelToResume(menu);
        Offer(m_lastCheckpointButton, !isBonus);
        Offer(m_restartLevelButton, !isBonus);
        Offer(m_chaptersButton, false);
        Offer(newGamePlusButton, false);
        Offer(m_newGameButton, false);
        Offer(m_bonusButton, false);
        Offer(m_levelEditorButton, false);
        SetText(m_exitButton, "BackToMenu");
    }

    /// <summary>Puts the visible buttons below each other, and leads keys from one to the next.</summary>
    public void RepositionLargeButtons()
    {
        var large = LayOut(m_largeButtonsHolder);
        var small = LayOut(m_smallButtonsHolder);
        // The smaller column begins one row lower.
        foreach (var (i, ways) in large.Index())
            ways.Right = small.Length == 0 ? null : small[Math.Clamp(i - 1, 0, small.Length - 1)].Object;
        foreach (var (i, ways) in small.Index())
            ways.Left = large[Math.Min(i + 1, large.Length - 1)].Object;
    }

    private static KeyNavigation[] LayOut(SceneObject column)
    {
        column.Get<Grid>()!.LayOut();
        KeyNavigation[] shown = [.. column.Children.Where(child => child.Active).Select(child => child.Get<KeyNavigation>()!)];
        foreach (var (i, ways) in shown.Index())
        {
            ways.Constraint = NavigationConstraint.Explicit;
            ways.Up = i > 0 ? shown[i - 1].Object : null;
            ways.Down = i < shown.Length - 1 ? shown[i + 1].Object : null;
        }
        return shown;
    }

    private static SceneObject AddColumn(SceneObject page, string name, Vector2 button, float top, Anchor left)
    {
        var column = new SceneObject(name, page) { LocalPosition = new Vector3(0, top, 0) };
        column.Add<Area>(area => area.Size = button);
        column.Add<Anchors>(anchors => anchors.Left = left);
        column.Add<Grid>(grid => grid.CellHeight = RowDistance);
        return column;
    }

    private static string TellLevelToResume(MenuController menu)
    {
        var level = Utils.GetLoc("Chapter " + VelornSave.GetInt("Current_Level", 0, true));
        if (menu.IsInChapterMode())
            return $"{level} : {Utils.GetLoc("PlayingIndividualChapter")}";
        return VelornSave.GetBool("InNewGamePlus", false, true)
            ? $"{level} : {Utils.GetLoc("NewGame")}+ : {Utils.GetLoc("Cycle_Count")} {VelornSave.GetInt("Cycle_Count", 1, true)}"
            : level;
    }

    private static void Offer(SceneObject button, bool isOffered) => button.SetActive(isOffered);

    private static void SetText(SceneObject button, string key) => button.FindChild("Label")!.Get<LocalisedLabel>()!.Key = key;

    private static SceneObject AddGreeting(SceneObject page)
    {
        var greeting = page.AddLabel("Greeting", "", new Vector2(740, 50), new Vector2(0, GameTitle.Height - 100), TextAlignment.Left);
        (greeting.FontSize, greeting.Colour, greeting.Shadow) = (Theme.SmallSize, Theme.Dust, 0.8f);
        greeting.Object.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        greeting.Object.Add<LocalisedLabel>();
        greeting.Object.Add<WelcomeOrWelcomeBack>();
        return greeting.Object;
    }

    private static SceneObject AddVersion(SceneObject page)
    {
        var version = page.AddLabel("Version", "", new Vector2(300, 40), alignment: TextAlignment.Left);
        (version.FontSize, version.Colour, version.Shadow) = (Theme.SmallSize, Theme.Dust.WithAlpha(0.5f), 0);
        version.Object.Add<Anchors>(anchors =>
            (anchors.Left, anchors.Bottom) = (new Anchor(GameTitle.Left), new Anchor(0, 2 * Theme.Gap)));
        version.Object.Add<VersionLabel>();
        return version.Object;
    }

    private static Label AddNote(SceneObject button)
    {
        var note = button.AddLabel("Note", "", WidgetBuilding.ButtonSize, alignment: TextAlignment.Left);
        note.Object.Add<Anchors>(anchors =>
        {
            anchors.Left = new Anchor(1, 2 * Theme.Gap, button);
            anchors.Right = new Anchor(1, -Theme.Gap, button.GetInParents<InterfaceRoot>()!.Object);
        });
        // It stands beside the button, and does not get dark when that lights up.
        note.Object.Add<Panel>();
        (note.FontSize, note.Shadow) = (Theme.SmallSize, 0.8f);
        return note;
    }
}
