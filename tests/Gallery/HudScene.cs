/*
 * Builds a room with a player in it and then puts one chosen piece of the interface on view. Build
 * lays out the room and hands the action given to the constructor to a Showing component, which
 * waits 1.5 seconds, clears away what the start of play has put up, and runs the action. States
 * pairs names with such actions; they work through the static instances of the interface and the
 * player, so they can run once the world is built and its components have started. Some of them
 * also write static game settings, which are shared beyond the scene.
 */
using Velorn.Game.Devices;
using Velorn.Game.Foundation;
using Velorn.Game.FrontEnd;
using Velorn.Game.Gadgets;
using Velorn.Game.Hud;
using Velorn.Game.Narrative;
using Velorn.Game.Player;
using Velorn.Game.Settings;
using Notice = Velorn.Game.Hud.InGameUIManager.NotificationType;
using NoticeColour = Velorn.Game.Hud.InGameUIManager.NotificationColor;

namespace Velorn.Gallery;

/// <summary>The interface in play, over a room with bright and dark places: one scene for each thing it can show.</summary>
public sealed class HudScene(Action show) : Scene
{
    /// <summary>
    /// Looked up at each use and not kept: the actions in States are static, while the instance
    /// belongs to the world that is being shown.
    /// </summary>
    private static InGameUIManager Hud => InGameUIManager.Instance;

    /// <summary>
    /// Null until a world has a player, so an action that is run before Build has done its work
    /// fails here.
    /// </summary>
    private static Controls Player => Controls.Instance!;

    /// <summary>Each state's name, and what brings it about.</summary>
    public static readonly (string Name, Action Show)[] States =
    [
        ("Hud-Popup", () => ShowPopup("ReloadLastCheckpoint", ButtonController.Type.YES, ButtonController.Type.NO)),
        ("Hud-PopupNotice", () => ShowPopup("LostPlace", ButtonController.Type.OK)),
        ("Hud-Prompt", () => Hud.ShowInteractionSign(Utils.GetLoc("Activate"), "default", World.Current.Find("Gallery/Chrome ball")!)),
        ("Hud-Notice", () => Notify(Notice.Checkpoint, NoticeColour.Blue)),
        ("Hud-NoticeGood", () => Notify(Notice.HealthCollected, NoticeColour.Green)),
        ("Hud-NoticeBad", () => Notify(Notice.HealthInventoryFull, NoticeColour.Red)),
        ("Hud-Health", () => Player.health.Damage(30)),
        ("Hud-HealthLow", () => Player.health.Damage(70)),
        ("Hud-Hurt", () => Player.DamageCharacter(85, new Harm(HarmKind.Saw, Player.view.Head.Position - 2 * Player.view.Head.Right - Vector3.UnitY))),
        ("Hud-Healed", ShowHealing),
        ("Hud-Death", () => Player.KillCharacter()),
        ("Hud-Stats", ShowStats),
        ("Hud-Chapter", () => Hud.ShowChapterText()),
        ("Hud-Objectives", ShowObjectives),
        ("Hud-Cards", ShowCards),
        ("Hud-Subtitle", () => Hud.ShowSubtitle("Dialog_00", 60, false, false)),
        ("Hud-Lesson", ShowLesson),
        ("Hud-Bands", () => Hud.ShowKineBands(true)),
        ("Hud-Hint", ShowHints),
        ("Hud-Border", () => Hud.ShowContainmentWarning(new SceneObject("Border").Add<ContainmentBox>())),
        ("Hud-Counts", ShowCounts),
        ("Hud-Achievement", () => Hud.achievementCard.Announce("gift")),
        ("Hud-Achievements", () => Array.ForEach(["chapter4Complete", "chapter4Perfect", "gift", "jetpack"], Hud.achievementCard.Announce)),
        ("Hud-Score", ShowScore),
        ("Hud-Pointers", () => new SceneObject("Places").Add<Pointing>()),
        ("Hud-EventWon", () => Hud.WinEvent()),
        ("Hud-RoundOver", ShowRound),
        ("Hud-Intro", ShowIntro),
        ("Hud-Touch", ShowTouchButtons),
        ("Hud-Dark", ShowDark),
        ("Hud-Keypad", () => KeycodePage.Build(new SceneObject("Console")).Activate()),
        ("Hud-Gauges", () => GaugePage.Build(new SceneObject("Console")).Activate()),
        ("Hud-Repair", () => RepairPage.Build(new SceneObject("Console")).Activate()),
        ("Hud-GreatDoor", () => OpenBigDoorPage.Build(new SceneObject("Console")).Activate()),
        ("Hud-Everything", ShowEverything),
    ];

    /// <summary>
    /// The order matters: the room brings a camera that has to go, and the player is set down on
    /// the ground that is laid just before him.
    /// </summary>
    public override void Build(World world)
    {
        new GalleryScene().Build(world);
        // The room's camera would compete with the player's own view. It is searched among
        // inactive objects too, and a room without an "Eye" makes First throw. DestroyNow takes it
        // out before the player is built.
        world.All<Camera>(includeInactive: true).First(camera => camera.Object.Name == "Eye").Object.DestroyNow();
        new SceneObject(world, "Utils").Add<Utils>();
        new SceneObject(world, "GUI").Add<GUIController>();
        // It has no place of its own, so it lies about the origin: z runs from -6.5 to 6.5, and
        // the player's -5.2 is still above it.
        new SceneObject(world, "Ground").Add<BoxCollider>(floor => floor.Size = new Vector3(14, 0.1f, 13));
        PlayerTemplate.Build(world, new Vector3(0, 1.1f, -5.2f));
        // ShowNow reads the action 1.5 seconds after the start, so it has to be set by then and
        // not before.
        new SceneObject(world, "State").Add<Showing>(state => state.Show = show);
    }

    /// <summary>Between the last cell and the first, while that gets its light.</summary>
    private static void ShowDark()
    {
        ScreenFade.Begin(0);
        ScreenFade.Breathe();
        // Raised by hand because no scene is being loaded. Whoever listens is told 0.4; with no
        // listener nothing happens.
        World.Current.Stage.SceneAwaited?.Invoke(0.4f);
    }

    /// <summary>More at once than ever happens in play.</summary>
    public static void ShowEverything()
    {
        // Built from the other states' methods, so a change in one of those shows here too. The
        // clock is stopped at the end, after ShowStats has given it its figures.
        ShowStats();
        ShowHints();
        ShowCounts();
        Notify(Notice.Checkpoint, NoticeColour.Blue);
        Hud.ShowInteractionSign(Utils.GetLoc("Activate"), "default", World.Current.Find("Gallery/Chrome ball")!);
        Hud.ShowSubtitle("Dialog_00", 60, false, false);
        Player.StopCountingSeconds();
    }

    /// <summary>One done, one called off, one to do, and marks ahead, aside and behind.</summary>
    private static void ShowObjectives()
    {
        // UseKeypad has to be told before MoveForward, as the last call names it as the one called
        // off.
        Hud.tasks.Tell("MoveCamera");
        Hud.tasks.Tell("UseKeypad");
        // Seen from the player at z = -5.2, the first mark is 9.2 ahead, the second 40 to the
        // left, and the third 24.8 behind him and about 5 lower.
        AddMark(new Vector3(1.5f, 1.6f, 4));
        AddMark(new Vector3(-40, 3, 0));
        AddMark(new Vector3(6, -4, -30));
        Hud.tasks.Tell("MoveForward", cancelled: "UseKeypad");

        static void AddMark(Vector3 at)
        {
            // Each mark gets an objective of its own under the same name. It is made active by
            // hand, as no course of play does so here.
            var objective = new SceneObject("Objective").Add<ObjectiveController>(made => (made.objective, made.currentlyActive) = ("MoveForward", true));
            new SceneObject("Mark") { Position = at }.Add<ObjectiveMarkerObject>(mark => (mark.objectiveController, mark._key) = (objective, "LastCheckpoint"));
        }
    }

    private static void ShowCards()
    {
        // Three cards are asked for at once, without waiting for one to go, so the scene shows how
        // the interface copes with several.
        Hud.ShowTutorial(InGameUIManager.Tutorials.Moving);
        Hud.ShowTutorial(InGameUIManager.Tutorials.TAZER);
        Hud.ShowTutorial(InGameUIManager.Tutorials.SENSITIVITY);
    }

    private static void ShowLesson()
    {
        // The subtitle comes with the lesson so that one can see whether the two leave room for
        // each other.
        Player.ShowTutorialNow("ThankYou");
        Hud.ShowSubtitle("Dialog_00", 60, false, false);
    }

    /// <summary>
    /// Gives all notices here the same last three arguments, so that they differ in kind and colour
    /// alone.
    /// </summary>
    private static void Notify(Notice notice, NoticeColour colour) => Hud.ShowNotification(notice, colour, 0, 60, false);

    private static void ShowHealing()
    {
        // Choosing the picture and showing it are two calls. The choice comes first, or the
        // picture would be shown with whatever was set before.
        GUIController.Instance!.SetHurtImage("Heal");
        GUIController.Instance!.ShowHurtImage();
    }

    private static void ShowStats()
    {
        // One chained assignment sets both: the static speed-run mode and the jet pack of this
        // player. The mode and the two times below are static and keep their values until
        // something else writes them.
        OptionsController.speedRunMode = Player.belongings.HasJetPack = true;
        Controls.timeElapsedDuringCurrentLevelOnly = 754;
        Controls.timeElapsedEntireGame = 4321;
        Hud.ShowStats(0, 60, false);
        Hud.ShowHoverGauge();
        // Chosen for easy checking: the level part of (4, 1.5, 3) is exactly 5, and with the rise
        // the length is about 5.22.
        Hud.SetSpeed(new Vector3(4, 1.5f, 3));
    }

    private static void ShowHints()
    {
        Hud.ShowTutorial(InGameUIManager.Tutorials.HINT);
        Hud.UpdateHintsCounter(2);
        Hud.ShowHintButton();
    }

    private static void ShowCounts()
    {
        Hud.ShowIterationCount();
        Hud.ShowCycleCount();
    }

    private static void ShowScore()
    {
        // The score is brought up before it is filled in. Its 95 seconds are the "1m35s" that
        // ShowRound spells out, and both use 7 of 10.
        Hud.ShowEventScore(true);
        Hud.UpdateEventScore(7, 10, XmasManager.BellType.GREEN, 95, 0);
    }

    private static void ShowRound()
    {
        Hud.ShowRespawnHint();
        // The text has two lines: why the round ended, then the result. The translated pattern
        // gets three values, so a translation may use {0} to {2}; a higher number would make
        // Format throw.
        InGameUIManager.TellRound(Hud.roundLabel, $"{Utils.GetLoc("EventWhy_Cold")}\n{string.Format(Utils.GetLoc("EventResult_Bells"), 7, 10, "1m35s")}", InGameUIManager.BestIs("1m20s"));
    }

    private static void ShowIntro()
    {
        ScreenFade.Begin(0.1f, ignoreTimeScale: true);
        Hud.ShowIntroText();
    }

    private static void ShowTouchButtons()
    {
        // Told by hand that no device is active, as for someone who plays by touch. This, the
        // belongings and the kind of taser control are set before the buttons are asked for, so
        // that these find them in place.
        DeviceFollower.OnActiveChanged(InputDevice.None);
        Player.belongings.HasJetPack = Player.belongings.IsTaserOut = true;
        MenuController.SelectedTaserControlType = MenuController.TaserControlType.VIRTUAL_BUTTON;
        Hud.SetInGameShootVirtualButtonState(true);
        Hud.SetJumpButtonText();
        Hud.ShowMobileControls(true);
        Hud.ShowJumpHelp(true, true);
        Hud.ShowTaserHideButton();
        Player.AllowAndShowPauseButton();
        ShowHints();
    }

    /// <summary>
    /// One word gives both text keys: "LostPlace" becomes "LostPlace_Title" and
    /// "LostPlace_Content". A new popup therefore needs both entries.
    /// </summary>
    private static void ShowPopup(string text, params ButtonController.Type[] buttons)
    {
        var page = new SceneObject("Front-end");
        // The popup is built into this object, so root and camera are put on it first.
        page.Add<InterfaceRoot>();
        page.Add<InterfaceCamera>(camera => camera.Order = 20);
        var popup = PopupTemplate.Build(page);
        popup.SetPopup(text + "_Title", text + "_Content", [.. buttons]);
        popup.Show();
        // Nobody points at anything in a still picture, so the default button is marked by hand,
        // after the popup is shown.
        World.Current.Interface.Hovered = popup.GetDefaultPopupButton();
    }

    /// <summary>Waits until the player has woken up.</summary>
    /// <summary>To bells and fires, on all sides.</summary>
    private sealed class Pointing : Component
    {
        /// <summary>
        /// The places are reckoned from the player, so they are given anew each frame and keep
        /// their directions however he moves or turns. The first two share one place, five to the
        /// left, to show how a flame sits beside another pointer; the one ahead is marked hidden.
        /// </summary>
        protected override void OnFrame()
        {
            var here = Player.Object;
            Hud.PointTo(
                new(here.Position - 5 * here.Right, Theme.Vermilion, 1), new(here.Position - 5 * here.Right, Theme.Amber, 1.3f, Outward: 70, Sign: "Flame"),
                new(here.Position + 5 * here.Right, Theme.Amber, 1.3f, Outward: 70, Sign: "Flame"), new(here.Position - 5 * here.Forward, Theme.Green, 1),
                new(here.Position - 5 * here.Forward - 5 * here.Right, Theme.Amber, 1.3f, Outward: 70, Sign: "Flame"),
                new(here.Position + 5 * here.Forward, Theme.Amber, 1.3f, IsHidden: true, Outward: 70, Sign: "Flame"));
        }
    }

    private sealed class Showing : Component
    {
        /// <summary>
        /// May stay null: ShowNow then clears the display and shows no more.
        /// </summary>
        public Action? Show;

        /// <summary>
        /// The method is called by its name, and nameof keeps that name right when ShowNow is
        /// renamed. A search for direct callers finds none.
        /// </summary>
        protected override void OnStart() => CallLater(nameof(ShowNow), 1.5f);

        /// <summary>
        /// Clearing comes before showing. The other way round, the stats or the chapter that an
        /// action has just put up would be taken away again. The health bar is brought up first so
        /// that the states with damage have something to act on.
        /// </summary>
        private void ShowNow()
        {
            GUIController.Instance!.CancelAllCalls();
            Hud.HideChapterDispaly();
            Hud.CancelShowStats();
            Hud.ShowHealthBar(false, true);
            Show?.Invoke();
        }
    }
}
