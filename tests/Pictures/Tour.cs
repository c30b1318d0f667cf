using Velorn.Game.Editor;
using Velorn.Game.Foundation;
using Velorn.Game.FrontEnd;
using Velorn.Game.Hud;
using Velorn.Game.Levels;
using Velorn.Game.Player;
using Velorn.Game.Services;
using Velorn.Game.Settings;
using Velorn.Gallery;
using Context = Velorn.Game.FrontEnd.MenuController.UIContext;
using Tutorials = Velorn.Game.Hud.InGameUIManager.Tutorials;

namespace Velorn.Pictures;

/// <summary>
/// Goes through all pages, what the game shows while it is played, the signs of each level and a dozen rooms, in each
/// language. One picture for each, named "Settings-Game German.png", to be laid side by side.
/// </summary>
internal sealed class Tour(World world, Action<string> take)
{
    private const string Stage = "Stage";

    private static readonly string[] questions =
    [
        "NewGameWithSave", "NewGamePlusExplanation", "ReplayChapter", "ReloadLastCheckpoint", "RestartCurrentLevel", "RestartRound", "SwitchProfiles",
        "ResetSave", "LeaveUnsavedLevel", "HelpPage", "SignOut", "RemovePlayer", "DamagedControls", "LostPlace", "ControlsMapping_CannotLeave",
        "Alpha_PE_FinishedUntilNextChapters",
    ];

    /// <summary>Where somebody stands, and a line to be said there.</summary>
    private static readonly (GameScene Level, string Checkpoint, string Line)[] rooms =
    [
        (GameScene.Level1, "", "Dialog_01"), (GameScene.Level1, "Room3", "Saws1"),
        (GameScene.Level1, "Room6", "Cabinet2"), (GameScene.Level2, "", "WhatsThisPlace1"),
        (GameScene.Level2, "Room3", "WhatsThisPlace4"), (GameScene.Level3, "", "Dialog_05"),
        (GameScene.Level3, "Vanes", "Dialog_02"), (GameScene.Level4, "", "Dialog_06"),
        (GameScene.Level4, "Room4", "Dialog_00"), (GameScene.Level5, "", "Recording3_1"),
        (GameScene.Bonus, "", "BonusRecording1_2"), (GameScene.Halloween, "", "Thanks"),
        (GameScene.Christmas, "", "Boxes1"),
    ];

    /// <summary>A page opens with the tab that was open last.</summary>
    private readonly Dictionary<Type, int> shownTabs = [];

    private Action onStage = () => { };
    private string[] wanted = [];
    private IReadOnlyList<string> languages = [];

    private static InGameUIManager Hud => InGameUIManager.Instance;

    private static MenuController Menu => MenuController.GetInstance()!;

    /// <param name="only">Beginnings of names: "Settings", "Room-Level1". Empty for all.</param>
    public void Go(string[] only, IReadOnlyList<string> inLanguages)
    {
        (wanted, languages) = (only, inLanguages);
        var chapter = world.Scenes.Find((int)GameScene.Level3)!;
        EnterMenu();
        ShowMenu();
        ShowQuestions();
        ShowEditor();
        ShowRooms();
        world.Scenes.Remove(chapter.Index);
        world.Scenes.Add(chapter.Index, Stage, () => new HudScene(() => onStage()), chapter.About);
        ShowPlay();
    }

    private void EnterMenu()
    {
        world.Scenes.Load(GameScene.Boot);
        Pass(1);
        Press(Key.Return);
        while (!world.Scenes.IsIn(GameScene.Menu))
            Pass(0.1f);
        Pass(4);
        // Somebody who has found everything, and seen all but one ending.
        GameProgress.HasFinished.Value = GameProgress.HasSeenLoopEnding.Value = GameProgress.HasFinishedChapter4.Value = GameProgress.HasTaser.Value = true;
        for (var number = 1; number <= 15; number++)
            GameProgress.HasRecording($"Recording{number}_1").Value = true;
        // Each is announced, one after the other, over whatever else is shown.
        foreach (var achievement in Wants("Achievements") ? Achievements.All : [])
            AchievementsController.service.ReportProgress(achievement.Id, 100, _ => { });
        AchievementsController.service.SubmitScore("chapter1", 754, _ => { });
        MenuController.SetHalloweenUnlocked(true);
        MenuController.SetXMasUnlocked(true);
        Pass(0.5f);
    }

    private void ShowMenu()
    {
        Each("Menu-Main", () => Open(Context.MAIN_MENU));
        Each("Menu-Play", Open<PlayPage>);
        Each("Menu-Collection", Open<CollectionPage>);
        Each("Menu-Chapters", Open<ChaptersPage>);
        Each("Menu-Taser", Open<TaserCustomizationPage>);
        ShowTabs<OptionsPage>("Settings", "Game", "Controls", "Picture");
        ShowTabs<ControlsMappingWindow>("Settings", "Keys");
        Each("Settings-Touch", Open<TouchLayoutPage>);
        Each("Settings-Season", () =>
        {
            Seasons.Chosen = Seasons.Halloween;
            Open<SeasonPage>();
        }, () => Seasons.Chosen = "None");
        Each("Settings-Closed season", () =>
        {
            Seasons.Chosen = "";
            MenuController.SetHalloweenUnlocked(false);
            Open<SeasonPage>();
        }, () => MenuController.SetHalloweenUnlocked(true));
        ShowTabs<AchievementsPage>("Achievements", "Story", "Search", "Skill", "Mishaps");
        ShowTabs<BestTimesPage>("Times", "Today", "Week", "Ever");
        for (var chapter = 0; chapter < 5; chapter++)
        {
            var number = chapter;
            Each($"Recordings-{number + 1}", () =>
            {
                Open<RecordingsPageController>();
                for (var i = 0; i < number; i++)
                    Menu.pages.Of<RecordingsPageController>().SwitchTab(1);
                world.Find($"Recording{number * 3 + 1}_1")?.Get<Button>()?.Clicked.Fire();
                Pass(0.3f);
                Menu.pages.Of<RecordingsPageController>().StopCurrentRecordings();
            });
        }
        Each("Players", () =>
        {
            var place = $"{Utils.GetLoc("Chapter 4")} | {Utils.GetLoc("Chapter4_Title")}\n{Utils.GetLoc("Cycle_Count")} 2 | {Utils.GetLoc("Iteration_Count")} 128";
            Menu.pages.Of<PlayersPage>().Pick([new("A", place, TimeSpan.FromHours(2)) { PlayerName = "Mika", LastModified = DateTime.UtcNow }], (_, _) => { });
            Pass(0.9f);
        });
        for (var chapter = 1; chapter <= 5; chapter++)
        {
            var number = chapter;
            Each($"Loading-{number}", () =>
            {
                Menu.loading.Page.Show();
                Menu.loading.Page.Name(number);
                Menu.loading.Page.ShowLoadingBar();
                // As much as a chapter's end may bring.
                Array.ForEach(["chapter4Complete", "whiteDoor", "chapter4Perfect", "gift", "perfectWorld"], InGameUIManager.Instance.achievementCard.Announce);
            }, () =>
            {
                InGameUIManager.Instance.achievementCard.Forget(5);
                Menu.loading.Page.Hide(atOnce: true);
            });
        }
        Each("Wait", () => Menu.ShowPleaseWait("SyncingSave", true), () => Menu.HidePleaseWait(0));
    }

    private void ShowTabs<T>(string name, params string[] tabs) where T : ListPage
    {
        foreach (var (i, tab) in tabs.Index())
        {
            Each($"{name}-{tab}", () => OpenTab<T>(i));
            Each($"{name}-{tab}-End", () =>
            {
                OpenTab<T>(i);
                foreach (var view in Menu.pages.Of<T>().Object.GetAllInChildren<ScrollView>())
                    view.Scroll(-1000);
            });
        }
    }

    private void ShowQuestions()
    {
        foreach (var question in questions)
            Each("Question-" + question, () => Menu.questions.Ask(question, () => { }), Menu.questions.Close);
        Each("Question-Privacy", Menu.ShowPrivacyPolicy, Menu.questions.Close);
        foreach (var place in (ReadOnlySpan<string>)["ThreeBoxes1 ThreeBoxes2 ThreeBoxes3", "TaserCode1 TaserCode2", "Gallery"])
        {
            var hints = place.Split(' ');
            Each("Hint-" + hints[0], () => Menu.questions.Ask(new Question("ChapterHints_Title", string.Join("\n\n", hints.Select(hint => Utils.GetLoc("DynHint_" + hint))))
            {
                Buttons = [ButtonController.Type.BACK],
            }), Menu.questions.Close);
        }
    }

    private void ShowEditor()
    {
        if (!Wants("Editor"))
            return;
        LoadLevel(GameScene.LevelEditor, "");
        var editor = LevelEditorController.Instance!;
        Each("Editor-Empty", () => { });
        Drag(new(0, 0, 0), new(0, 0, 8));
        Drag(new(4, 0, 0), new(4, 0, 8));
        Place("BlocSwitch", new(0, 0.14f, 4));
        Place("Door_0.5x4x4", new(4, 0, 8));
        Placed? Find(string kind) => world.All<Placed>().FirstOrDefault(one => one.Kind.Name == kind && one.Info != null);
        var (plate, door) = (Find("BlocSwitch"), Find("Door_0.5x4x4"));
        if (plate == null || door == null)
        {
            Console.Error.WriteLine("Nothing can be connected in the editor: " + string.Join(", ", world.All<Placed>().Select(one => one.Kind.Name)));
            return;
        }
        foreach (var category in Enum.GetValues<BuildToolsController.ObjectCategory>())
            Each("Editor-" + category, () => editor.page.BuildTools.OnCategoryChanged(category.ToString()));
        Each("Editor-Plate", () => ObjectViewer.viewedObject = plate, () => ObjectViewer.viewedObject = null);
        Each("Editor-Door", () => ObjectViewer.viewedObject = door, () => ObjectViewer.viewedObject = null);
        foreach (var trigger in (ReadOnlySpan<ConnectionOptions.SourceTrigger>)[ConnectionOptions.SourceTrigger.ACTIVATE, ConnectionOptions.SourceTrigger.DEACTIVATE, ConnectionOptions.SourceTrigger.BOTH])
            Each("Editor-Connection-" + trigger, () => ConnectionOptions.ShowConnectionOptions(plate, door, [], trigger), ConnectionOptions.HideConnectionOptions);

        void Place(string kind, Vector3 at)
        {
            editor.SetDesiredObjectToPlace(editor.GetSourceObjectByName(kind)!);
            Drag(at, at);
        }

        void Drag(Vector3 from, Vector3 to)
        {
            Point(from);
            world.Input.Feed.Press(MouseButton.Left);
            for (var step = 0; step <= 12; step++)
                Point(Vector3.Lerp(from, to, step / 12f));
            world.Input.Feed.Release(MouseButton.Left);
            Pass(0.1f);
        }

        void Point(Vector3 at)
        {
            var seen = editor.topViewCam.WorldToScreen(at);
            world.Input.Feed.PointAt(new Vector2(seen.X, seen.Y));
            Pass(0.05f);
        }
    }

    /// <summary>Rooms with what is said there, the pause menu over the first, and each level's signs from near.</summary>
    private void ShowRooms()
    {
        foreach (var (level, checkpoint, line) in rooms)
        {
            var name = $"{level}{checkpoint}";
            if (!Wants("Room-" + name) && !(checkpoint == "" && Wants("Sign-" + name)))
                continue;
            LoadLevel(level, checkpoint);
            Pass(6);
            Each("Room-" + name, () =>
            {
                Hud.CancelNotifications();
                Hud.ShowSubtitle(line, 60, false, false);
                Hud.ShowNotification(InGameUIManager.NotificationType.Checkpoint, InGameUIManager.NotificationColor.Blue, 0, 60, false);
            });
            Hud.HideSubtitles(true);
            if (checkpoint != "")
                continue;
            Press(Key.Escape);
            Pass(1);
            Each("Pause-" + name, () => Open(Context.PAUSE));
            Press(Key.Escape);
            Pass(1);
            ShowSigns(name);
        }
    }

    private void ShowSigns(string level)
    {
        if (!Wants("Sign-" + level))
            return;
        var signs = world.All<WorldPage>().Where(page => page.Object.GetAllInChildren<Label>().Any(label => label.Text.Any(char.IsLetter))).ToArray();
        foreach (var camera in world.All<Camera>().Where(camera => camera.Target == null))
            camera.Enabled = false;
        Hud.Object.SetActive(false);
        var eye = new SceneObject(world, "Sign camera").Add<Camera>(camera => camera.FieldOfView = 40);
        foreach (var (i, sign) in signs.Index())
        {
            var scale = sign.Object.WorldScale.X;
            var distance = MathF.Max(sign.Width * scale / 1.7f, sign.Height * scale) * 1.7f;
            eye.Object.Position = sign.Object.Position - sign.Object.Forward * distance;
            eye.Object.Rotation = sign.Object.Rotation;
            Each($"Sign-{level}-{i + 1}", () => { });
        }
        eye.Object.Destroy();
        Hud.Object.SetActive(true);
    }

    private void ShowPlay()
    {
        foreach (var (name, show) in HudScene.States)
            OnStage(name, show);
        var cards = Enum.GetValues<Tutorials>().Where(card => world.Texts.Has(card + "_Layer_Mobile") || world.Texts.Has(card + "_Layer_Mobile_WithController"));
        foreach (var (i, few) in cards.Chunk(3).Index())
        {
            OnStage($"Hud-Cards{i + 1}", () =>
            {
                foreach (var card in few)
                    Hud.ShowTutorial(card);
            });
        }
    }

    /// <summary>The scene anew for each language, as most of it is not made to be seen twice.</summary>
    private void OnStage(string name, Action show) => Each(name, () =>
    {
        onStage = show;
        Hud.PrepareForNextLevel();
        world.Scenes.Load(Stage);
        Pass(3);
    });

    /// <summary>Also true for the beginning of a name that is wanted.</summary>
    private bool Wants(string name) => wanted.Length == 0 || wanted.Any(one => name.StartsWith(one, StringComparison.Ordinal) || one.StartsWith(name, StringComparison.Ordinal));

    private void Each(string name, Action show, Action? leave = null)
    {
        if (!Wants(name))
            return;
        foreach (var language in languages)
        {
            FontManager.SwitchFonts(FontManager.FontsFor(language), true);
            world.Texts.Choose(language);
            show();
            Pass(0.5f);
            take($"{name} {language}");
            leave?.Invoke();
        }
        Pass(0.3f);
    }

    private void Open(Context context)
    {
        Menu.pages.SwitchTo(context);
        Pass(0.9f);
    }

    private void Open<T>() where T : MenuPage
    {
        Menu.pages.Open<T>();
        Pass(0.9f);
    }

    private void OpenTab<T>(int tab) where T : ListPage
    {
        Open<T>();
        var page = Menu.pages.Of<T>();
        page.SwitchTab(tab - shownTabs.GetValueOrDefault(typeof(T)));
        shownTabs[typeof(T)] = tab;
    }

    private void LoadLevel(GameScene level, string checkpoint)
    {
        GameProgress.Checkpoint.Value = checkpoint;
        world.Scenes.Load(level);
        Menu.HardDisableAllPages();
        Pass(3);
    }

    private void Press(Key key)
    {
        world.Input.Feed.Press(key);
        Pass(0.05f);
        world.Input.Feed.Release(key);
        Pass(0.05f);
    }

    private void Pass(float seconds)
    {
        for (; seconds > 0; seconds -= 1 / 60f)
            world.Advance(1 / 60f);
    }
}
