/*
 * Translates the player's input actions into messages for one interface object, the target.
 * OnStart registers CustomInput with the interface system, and each call picks the target, handles
 * confirm or cancel, and then at most one navigation step. The target receives OnClick, OnKey or
 * OnNavigate and decides itself what these mean. The static canMove ties the calls together: a
 * confirmation or a step clears it, and only released controls set it again.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>Lets keys and gamepads navigate the interface. One push of the stick moves one step.</summary>
public sealed class CustomInputCamera : Component
{
    private const float PushPoint = 0.5f;

    private static readonly Colour ReleasedThumb = new(0, 1, 1);

    public static PlayerActions? playerActions;

    /// <summary>The controls were released since the last step.</summary>
    public static bool canMove = true;

    private static InterfaceSystem Interface => World.Current.Interface;

    protected override void OnStart() => SetCustomInput();

    public void SetCustomInput() => World.Interface.CustomInput = CustomInput;

    private static void CustomInput()
    {
        // Set before the early return, so other readers get the actions even while there is no
        // target.
        playerActions = InputActionsSingleton.Instance.playerActions;
        // While writing, keys go to the text, wherever the mouse is.
        if (MenuController.PleaseWaitDisplayed || (Interface.IsTyping ? Interface.Selected : Interface.Hovered ?? Interface.Selected) is not { } target)
            return;
        if (MenuGate.IsOpen && IsConfirmed(playerActions))
        {
            // A direction that is still held must not move the highlight on from where Submit puts
            // it.
            canMove = false;
            Submit(target);
        }
        else if (MenuGate.IsOpen && playerActions.Cancel.WasReleased)
        {
            target.Send("OnKey", Key.Escape);
        }
        // Asked again, because the handlers of the messages above may have closed the gate.
        if (!MenuGate.IsOpen)
            return;
        if (canMove)
            Navigate(target, playerActions);
        else
            canMove = IsAtRest(playerActions);
    }

    /// <summary>After a round of an event also with the space bar, which has just offered the next round.</summary>
    private static bool IsConfirmed(PlayerActions actions) =>
        actions.Submit.WasReleased || RoundScores.Instance is { AreShown: true } && actions.KeyboardSpace.WasReleased;

    private static void Submit(SceneObject target)
    {
        // Text inputs get no OnClick. Confirming switches them instead: a selected one is left,
        // another one is selected for writing.
        if (target.Get<TextInput>() == null)
        {
            target.Send("OnClick");
        }
        else if (Interface.Selected == target)
        {
            Highlight.Deselect();
            // On pages that only the mouse uses, it would look as if it were still being written in.
            if (InterfaceSystem.TakesKeys(target))
                Highlight.Move(target);
        }
        else
        {
            Highlight.Select(target);
        }

        // Holds for text inputs too. A pop-up list keeps the highlight even if it names a next
        // object.
        if (target.Get<KeyNavigation>()?.OnClickGoTo is { } next && target.Get<PopupList>() == null)
            GoOn(target, next);
    }

    private static void GoOn(SceneObject target, SceneObject next)
    {
        if (next.Get<Slider>() != null)
        {
            Highlight.Select(next);
            return;
        }
        // Only a slider that is left for something other than a slider gets this colour, since the
        // case above has returned.
        if (target.Get<Slider>()?.Thumb is { } thumb)
            thumb.Colour = ReleasedThumb;
        Highlight.Move(next);
    }

    private static void Navigate(SceneObject target, PlayerActions actions)
    {
        // Without a step canMove stays true, so the next call tries again.
        if (StepOf(actions) is not { } step)
            return;
        canMove = false;
        target.Send("OnNavigate", step);
    }

    private static Key? StepOf(PlayerActions actions)
    {
        var push = actions.UINavigate.Value;
        var isSideways = MathF.Abs(push.X) >= PushPoint;
        // A diagonal push is ambiguous and gives no step, even if a direction button is pressed:
        // (0.6, 0.7) gives null, (0.2, 0.8) gives up.
        if (isSideways && MathF.Abs(push.Y) >= PushPoint)
            return null;
        // With a sideways push the vertical buttons are ignored. Without one, they win over the
        // horizontal buttons.
        if (!isSideways)
        {
            if (push.Y >= PushPoint || actions.DirectionalUp.WasPressed)
                return Key.UpArrow;
            if (push.Y <= -PushPoint || actions.DirectionalDown.WasPressed)
                return Key.DownArrow;
        }
        if (push.X >= PushPoint || actions.DirectionalRight.WasPressed)
            return Key.RightArrow;
        return push.X <= -PushPoint || actions.DirectionalLeft.WasPressed ? Key.LeftArrow : null;
    }

    /// <summary>
    /// Demands exactly zero, although a push counts from 0.5. A stick that trembles around 0.5
    /// therefore makes one step and not several.
    /// </summary>
    private static bool IsAtRest(PlayerActions actions) =>
        actions.UINavigate.Value == Vector2.Zero && actions.DirectionalMove.Value == Vector2.Zero
        && actions.Move.Value == Vector2.Zero && !actions.Submit.IsHeld;
}
