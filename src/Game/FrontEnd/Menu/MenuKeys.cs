using Context = Velorn.Game.FrontEnd.MenuController.UIContext;
using GameState = Velorn.Game.FrontEnd.MenuController.GameState;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// What was pressed and not answered yet: pause, back, tabs and sliders. Each frame answers what it can. While one page follows another,
/// presses wait for the new one.
/// </summary>
public sealed class MenuKeys(MenuController menu)
{
    /// <summary>A selected slider's movement a second.</summary>
    private const float SliderSpeed = 0.3f;

    private int pausePresses, cancelPresses;

    /// <summary>Asked for by a button, or by the window.</summary>
    private bool wantsPause, wantsToGoOn;

    /// <summary>An open drop-down list has already handled this frame's "back".</summary>
    private bool hadOpenList;

    /// <summary>The loaded level has not begun yet.</summary>
    public bool IsLevelUnseen { get; set; }

    public bool IsPauseComing => wantsPause;

    /// <summary>The help opens as soon as the game is paused.</summary>
    public bool WantsHelp { get; set; }

    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    private InterfaceSystem Interface => menu.World.Interface;

    public void Pause()
    {
        if (MenuGate.IsOpen)
            wantsPause = true;
    }

    public void PauseForHelp()
    {
        Pause();
        WantsHelp = wantsPause;
    }

    public void GoOn() => wantsToGoOn = true;

    public void Forget()
    {
        wantsPause = WantsHelp = wantsToGoOn = false;
        pausePresses = cancelPresses = 0;
    }

    public void Answer()
    {
        WakeNavigation();
        if (menu.rewards.IsOpen)
        {
            // While a reward is shown, only closing it is possible.
            wantsPause = WantsHelp = false;
            if (Actions.Pause.WasReleased || Actions.Cancel.WasReleased)
                menu.rewards.Close();
            return;
        }
        pausePresses += Actions.Pause.WasReleased ? 1 : 0;
        cancelPresses += Actions.Cancel.WasReleased ? 1 : 0;
        if (!MenuController.PleaseWaitDisplayed && MenuGate.IsOpen)
        {
            var changesPause = ReadPause();
            if (menu.m_uiContext == Context.MAIN_MENU && menu.World.Input.Keyboard.WasPressed(Key.Escape))
                ApproachExit();
            if (menu.m_gameState is GameState.MAIN_MENU or GameState.PAUSE || PlayerControl.Instance is { IsInMiniGame: true })
                ReadPageKeys();
            if (Controls.Instance is { } player)
                StepPause(player, changesPause);
            // It was for this pause, if there was one.
            WantsHelp = false;
            (pausePresses, cancelPresses) = (Math.Max(pausePresses - 1, 0), Math.Max(cancelPresses - 1, 0));
        }
        else if (!menu.pages.IsSwitching || menu.pages.LeadsToLoading || Session.IsLeaving)
        {
            // What comes next is another level, or a page that he has not seen.
            pausePresses = cancelPresses = 0;
        }
        hadOpenList = Interface.OpenList != null;
    }

    /// <summary>Highlights the default button of the question, or else of the page.</summary>
    public void HighlightDefault()
    {
        var first = menu.questions.Popup.GetDefaultPopupButton() ?? menu.pages.InFront?.DefaultButton;
        if (first != Interface.Selected)
            Highlight.Move(first);
    }

    /// <summary>
    /// While the mouse is in use only the button under it is highlighted. The first key after it only highlights the default button, and does
    /// not press it.
    /// </summary>
    private void WakeNavigation()
    {
        if (menu.pages.IsSwitching || Interface.Hovered != null || Interface.Selected != null || menu.HasNoOpenPage && Highlight.AwaitsKeys == null)
            return;
        if (Actions.UINavigate.Value == Vector2.Zero && Actions.DirectionalMove.Value == Vector2.Zero
            && !Actions.TabLeft.WasPressed && !Actions.TabRight.WasPressed && !Actions.Submit.WasReleased)
            return;
        Interface.Scheme = ControlScheme.Controller;
        CustomInputCamera.canMove = false;
        if (Highlight.AwaitsKeys is { ActiveInHierarchy: true })
            Highlight.Move(Highlight.AwaitsKeys);
        else
            HighlightDefault();
    }

    /// <summary>Whether the game is to be paused, or to go on.</summary>
    private bool ReadPause()
    {
        // Some pages open while the game runs. There the key must not open the pause menu over them.
        if (menu.m_gameState == GameState.IN_GAME && (pausePresses > 0 || cancelPresses > 0) && menu.pages.InFront is { } page && page.LeaveByKey())
            return false;
        // Whoever only looks at another window finds what was open again, like the results of his round.
        var isAskedFor = pausePresses > 0 || wantsPause && (menu.IsInPauseMenu() || menu.HasNoOpenPage);
        wantsPause = false;
        return isAskedFor && (menu.m_gameState == GameState.IN_GAME || menu.m_uiContext == Context.PAUSE) && !EditorPage.TakesEscape;
    }

    private void ReadPageKeys()
    {
        if (cancelPresses > 0)
            GoBack();
        else if (Actions.TabLeft.WasPressed)
            menu.pages.InFront?.SwitchTab(-1);
        else if (Actions.TabRight.WasPressed)
            menu.pages.InFront?.SwitchTab(1);
        if (Interface.Selected?.Get<Slider>() is { } slider)
            Move(slider);
    }

    private void GoBack()
    {
        if (hadOpenList)
        {
            Interface.OpenList?.Close();
        }
        else if (Interface.Selected is { } selected && (selected.Get<Slider>() != null || selected.Get<TextInput>() != null))
        {
            Highlight.Deselect();
            Highlight.Move(selected.Get<KeyNavigation>()?.OnClickGoTo ?? selected);
        }
        else
        {
            menu.SelectAppropriateCancelAction();
        }
    }

    /// <summary>
    /// In the main menu, "back" highlights the exit button, but never presses it: the same key leads back from every page, and
    /// one press too many must not exit the game.
    /// </summary>
    private void ApproachExit() => Highlight.Move(menu.pages.Of<MainPage>().m_exitButton);

    private void Move(Slider slider)
    {
        var push = Actions.Move.Value.X + Actions.DirectionalMove.Value.X + Actions.UINavigate.Value.X;
        var before = Actions.Move.PreviousValue.X + Actions.DirectionalMove.PreviousValue.X + Actions.UINavigate.PreviousValue.X;
        // The brightness moves in steps, because it is judged by eye.
        if (slider.Object.Parent?.Name.Contains("Brightness") == true)
            slider.Value += push != 0 && before == 0 ? 0.1f * MathF.Sign(push) : 0;
        else
            slider.Value += SliderSpeed * MathF.Sign(push) * menu.World.Time.RealDelta;
    }

    private void StepPause(Controls player, bool changes)
    {
        if (menu.m_gameState == GameState.PAUSE && (changes || wantsToGoOn))
        {
            wantsToGoOn = false;
            if (!menu.questions.IsOpen && player.control.IsPaused)
                EndPause(player);
        }
        else if (menu.m_gameState == GameState.IN_GAME && (changes || BeginsAlone(player))
            && !player.control.IsPaused && !player.control.IsInMiniGame && !menu.loading.Page.IsShowing && !menu.IsLoading)
        {
            BeginPause(player);
        }
    }

    /// <summary>The player has gone to another window while the level was loaded: it waits for him.</summary>
    private bool BeginsAlone(Controls player)
    {
        if (!IsLevelUnseen || player.m_initializing || menu.loading.Page.IsShowing)
            return false;
        IsLevelUnseen = false;
        return !menu.World.Display.IsFocused;
    }

    private void BeginPause(Controls player)
    {
        menu.m_gameState = GameState.PAUSE;
        menu.pages.SwitchTo(Context.PAUSE, WantsHelp ? () => menu.ShowHint(hasPausedForIt: true) : null);
        player.SetPause(true);
    }

    private void EndPause(Controls player)
    {
        menu.pages.SwitchTo(Context.NONE);
        menu.m_gameState = GameState.IN_GAME;
        player.SetPause(false);
        if (player is { health.Lives: false, respawn.IsAskedFor: false })
            InGameUIManager.Instance.ShowRespawnHint();
    }
}
