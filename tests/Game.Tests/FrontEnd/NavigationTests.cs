using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>Every page and back again, with one device alone.</summary>
public sealed class NavigationTests : MenuTest
{
    private void GoThroughAllPages(Action<string> choose, Action back)
    {
        SaveProgress();
        VelornSave.SaveKey("Game_Finished", true, true);
        EnterMenu();
        choose("MorePlay");
        choose("Chapters");
        Assert.Equal(Context.CHAPTERS, Shown);
        back();
        Assert.Equal("Chapters", World.Interface.Scheme == ControlScheme.Controller ? Hovered : "Chapters");
        back();
        Assert.Equal(Context.MAIN_MENU, Shown);
        choose("NewGame");
        Assert.Equal(Context.NEW_GAME_CONFIRMATION_POPUP, Shown);
        back();
        Assert.Equal(Context.MAIN_MENU, Shown);
        choose("Resume");
        PassUntil(() => World.Scenes.Active.Name == "Level3");
        Pass(2);
        Assert.Equal(Context.NONE, Shown);
        Assert.True(World.Input.CapturesPointer);
    }

    private void GoThroughPause(Action<string> choose, Action back)
    {
        Assert.Equal(Context.PAUSE, Shown);
        Assert.False(World.Input.CapturesPointer);
        choose("RestartCurrentLevel_Title");
        Assert.Equal(Context.RESTART_LEVEL_POPUP, Shown);
        Assert.Equal("No", World.Interface.Scheme == ControlScheme.Controller ? Hovered : "No");
        back();
        choose("ReloadLastCheckpoint_Title");
        Assert.Equal(Context.LAST_CHECKPOINT_POPUP, Shown);
        back();
        Assert.Equal(Context.PAUSE, Shown);
        back();
        Assert.Equal((Context.NONE, false), (Shown, Player.control.IsPaused));
        Assert.True(World.Input.CapturesPointer);
    }

    [Fact]
    public void ByKeysAlone()
    {
        void Choose(string button) => this.Choose(button, () => Tap(Hovered == "Yes" ? Key.LeftArrow : Key.DownArrow), () => Tap(Key.Return));
        void Back()
        {
            Tap(Key.Escape);
            Pass(0.8f);
        }
        GoThroughAllPages(button => { ToTop(Key.UpArrow); Choose(button); }, Back);
        Back();
        GoThroughPause(button => { ToTop(Key.UpArrow); Choose(button); }, Back);
    }

    private void ToTop(Key up)
    {
        for (var i = 0; i < 8; i++)
            Tap(up);
    }

    [Fact]
    public void ByGamepadAlone()
    {
        var pad = new Gamepad("DUALSHOCK 4", DeviceStyle.PlayStation4);
        Input.Attach(pad);
        void Push(GamepadControl control)
        {
            Input.Press(pad, control);
            PassFrames(2);
            Input.Release(pad, control);
            PassFrames(2);
        }
        void Choose(string button)
        {
            for (var i = 0; i < 8; i++)
                Push(GamepadControl.DPadUp);
            this.Choose(button, () => Push(GamepadControl.DPadDown), () => Push(GamepadControl.Action1));
        }
        void Back()
        {
            Push(GamepadControl.Action2);
            Pass(0.8f);
        }
        GoThroughAllPages(Choose, Back);
        Push(GamepadControl.Start);
        Pass(0.8f);
        GoThroughPause(Choose, Back);
    }

    [Fact]
    public void ByPointerAlone()
    {
        void Click(string button)
        {
            Input.PointAt(PlaceOf(button));
            PassFrames(2);
            Assert.Equal(button, Hovered);
            Input.Press(MouseButton.Left);
            PassFrames(2);
            Input.Release(MouseButton.Left);
            Pass(0.8f);
        }
        GoThroughAllPages(Click, () => Click(Shown == Context.NEW_GAME_CONFIRMATION_POPUP ? "No" : "Back"));
        FrontEnd.PauseButtonPressed();
        Pass(0.8f);
        GoThroughPause(Click, () => Click(Shown == Context.PAUSE ? "Resume" : "No"));
    }

    [Fact]
    public void ByFingersAlone()
    {
        void Touch(string button)
        {
            Input.BeginTouch(1, PlaceOf(button));
            PassFrames(2);
            Input.EndTouch(1);
            Pass(0.8f);
        }
        GoThroughAllPages(Touch, () => Touch(Shown == Context.NEW_GAME_CONFIRMATION_POPUP ? "No" : "Back"));
    }

    [Fact]
    public void EachPauseBeginsAtTheTopAlsoAfterHelp()
    {
        void Press(Key key)
        {
            Tap(key);
            Pass(0.8f);
        }
        Enter(2);
        for (var time = 0; time < 2; time++)
        {
            Press(Key.Escape);
            Assert.Equal((Context.PAUSE, "Resume"), (Shown, Hovered));
            Choose("HelpPage", () => Tap(Key.RightArrow), () => Tap(Key.Return));
            Assert.Equal(Context.HELP_CONFIRM_POPUP, Shown);
            Press(Key.Escape);
            Assert.Equal((Context.PAUSE, "HelpPage"), (Shown, Hovered));
            Press(Key.Escape);
            Assert.Equal(Context.NONE, Shown);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.08f)]
    [InlineData(0.4f)]
    public void EveryPressOfThePauseKeyCountsAlsoWhileThePageCloses(float between)
    {
        Enter(2);
        foreach (var (presses, ends) in (ReadOnlySpan<(int, Context)>)[(3, Context.PAUSE), (2, Context.PAUSE), (1, Context.NONE), (2, Context.NONE)])
        {
            for (var i = 0; i < presses; i++)
            {
                Tap(Key.Escape);
                Pass(between);
            }
            Pass(1);
            Assert.Equal((ends, ends == Context.PAUSE), (Shown, Player.control.IsPaused));
        }
    }

    /// <summary>Nobody has touched the mouse yet, which only lies somewhere.</summary>
    [Fact]
    public void TheFirstKeyAlreadyStartsTheGame()
    {
        Input.PointAt(new Vector2(900, 20));
        SaveProgress();
        EnterMenu();
        Assert.Equal("Resume", Hovered);
        Tap(Key.Return);
        PassUntil(() => World.Scenes.Active.Name == "Level3");
    }

    /// <summary>Also when the mouse was used last.</summary>
    [Fact]
    public void TheFirstKeyClosesANotice()
    {
        EnterMenu();
        Input.PointAt(new Vector2(900, 20));
        PassFrames(2);
        FrontEnd.ShowPrivacyPolicy();
        Pass(0.8f);
        Assert.Equal(Context.PRIVACY, Shown);
        Tap(Key.Return);
        Pass(0.5f);
        Assert.Equal(Context.MAIN_MENU, Shown);
    }

    /// <summary>It lies on what covers the page below, or on a list that it could scroll.</summary>
    [Theory]
    [InlineData(Context.QUESTION, "No", "Yes")]
    [InlineData(Context.OPTIONS_PAGE, "Language", "Master_Volume_Slider")]
    public void KeysWorkThoughTheMouseRestsBesideTheButtons(Context page, string first, string next)
    {
        EnterMenu();
        if (page == Context.QUESTION)
            FrontEnd.questions.Ask("Test", () => { });
        else
            FrontEnd.DisplayOptions(true, false);
        Pass(1);
        // Between two rows, or beside the pop-up's card.
        var place = page == Context.QUESTION ? new Vector2(5, 5) : (PlaceOf(first) + PlaceOf(next)) / 2;
        Input.PointAt(place + Vector2.One);
        PassFrames(2);
        Input.PointAt(place);
        PassFrames(2);
        Assert.NotNull(World.Interface.LastHit);
        Assert.Equal((page, ""), (Shown, Hovered));
        Tap(Key.DownArrow);
        Assert.Equal(first, Hovered);
        Tap(page == Context.QUESTION ? Key.RightArrow : Key.DownArrow);
        Assert.Equal(next, Hovered);
    }

    /// <summary>Wherever one takes it, also at its upper end, and again after another tab was open.</summary>
    [Fact]
    public void TheSettingsBarScrollsUnderTheMouse()
    {
        EnterMenu();
        FrontEnd.DisplayOptions(true, false);
        Pass(1);
        for (var turn = 0; turn < 2; turn++)
        {
            var page = World.First<OptionsPage>()!;
            var view = World.All<ScrollView>().Single(view => view.Object.IsWithin(page.Object));
            var (bar, thumb) = (view.VerticalBar!.Object, view.VerticalBar.Thumb!);
            var place = bar.GetInParents<InterfaceRoot>()!.Camera!.PageToScreen(thumb.Object.Position) + new Vector2(0, thumb.Height / 4);
            Input.PointAt(place);
            PassFrames(2);
            Input.Press(MouseButton.Left);
            PassFrames(2);
            Assert.Equal(0, view.Position.Y);
            Input.PointAt(place - new Vector2(0, 40));
            PassFrames(2);
            Input.Release(MouseButton.Left);
            Pass(0.5f);
            Assert.True(view.Position.Y > 0);
            page.SwitchTab(1);
            Pass(0.5f);
            page.SwitchTab(-1);
            Pass(0.5f);
        }
    }

    [Fact]
    public void NothingElseLightsUpOnTheWayToAnotherPage()
    {
        SaveProgress();
        EnterMenu();
        for (var steps = 0; Hovered != "Options" && steps < 8; steps++)
            Tap(Key.DownArrow);
        Input.Press(Key.Return);
        PassFrames(3);
        Input.Release(Key.Return);
        while (Shown == Context.MAIN_MENU)
        {
            PassFrames(1);
            Assert.NotEqual("Resume", Hovered);
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void OnePressTooManyDoesNotEndTheGame(bool usesMouse)
    {
        EnterMenu();
        if (usesMouse)
            Input.PointAt(new Vector2(900, 20));
        PassFrames(2);
        Tap(Key.Escape);
        Pass(2);
        Tap(Key.Escape);
        Pass(2);
        Assert.Equal(("Exit", Context.MAIN_MENU, false), (Hovered, Shown, World.HasQuit));
        Tap(Key.Return);
        Pass(2);
        Assert.True(World.HasQuit);
    }

    /// <summary>He wanted to leave a page, not the game: a mouse that has not moved since lies on another button now.</summary>
    [Fact]
    public void AClickAtRestAsksBeforeItEndsTheGame()
    {
        EnterMenu();
        Input.PointAt(PlaceOf("Exit"));
        PassFrames(2);
        FrontEnd.DisplayOptions(true, false);
        Pass(2);
        Tap(Key.Escape);
        Pass(2);
        Click();
        Assert.Equal((Context.QUESTION, false), (Shown, World.HasQuit));
        Tap(Key.Escape);
        Pass(1);
        Input.PointAt(PlaceOf("Exit") + new Vector2(20, 0));
        Click();
        Assert.True(World.HasQuit);

        void Click()
        {
            PassFrames(2);
            Input.Press(MouseButton.Left);
            PassFrames(2);
            Input.Release(MouseButton.Left);
            Pass(2);
        }
    }

    [Fact]
    public void PromptsNameTheDeviceInUse()
    {
        EnterMenu();
        Tap(Key.DownArrow);
        Assert.Equal(("/Keyboard_E\\", "/Keyboard_Escape\\"), (MenuController.GetInteractionKey(), MenuController.GetCancelKey()));
        Input.BeginTouch(1, new Vector2(1900, 10));
        PassFrames(2);
        Assert.Equal(("Interaction_Mobile", "Tap"), (MenuController.GetInteractionKey(), MenuController.GetSpriteNameForInteraction()));
    }

    private Vector2 PlaceOf(string button)
    {
        var found = World.All<ButtonController>().Select(one => one.Object).Single(one => one.Name == button && one.ActiveInHierarchy);
        return found.GetInParents<InterfaceRoot>()!.Camera!.PageToScreen(found.Position);
    }
}
