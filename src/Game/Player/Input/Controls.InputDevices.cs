/*
 * Hands control over between touch and other input devices. Both controller events first drop the
 * touch input, so no finger or pending taser toggle carries over, and set WantsTaserUp before
 * MoveTaser, which reads it to raise or lower the taser. NowUsingKeyboardOrController lowers an
 * idle taser off mobile; on mobile it plans a lesson about the taser instead.
 */
namespace Velorn.Game.Player;

/// <summary>Switching between touch and other input devices.</summary>
public sealed partial class Controls
{
    public void OnControllerConnected()
    {
        DropTouchInput();
        Hud.ShowTouchControls(false);
        buttons.WantsTaserUp = false;
        buttons.MoveTaser();
    }

    public void OnControllerDisconnected()
    {
        Log.Info("On Controller Disconnected from Character");
        DropTouchInput();
        Hud.ShowTouchControls(true);
        buttons.WantsTaserUp = true;
        Hud.SetTaserHideButtonVisual(true);
        Hud.ShowTaserHideButton();
        if (!belongings.Cube.Exists())
            buttons.MoveTaser();
    }

    private void DropTouchInput()
    {
        view.Rest();
        fingers.LetGo();
        walk.ForgetInput();
        buttons.TogglesTaser = false;
    }

    public void NowUsingKeyboardOrController(bool newState)
    {
        UpdateStrings();
        if (!Utils.isMobilePlatform)
        {
            if (gunController.Exists() && !gunController.IsExaminingTaser() && !gunController.aimingToggleOn
                && !gunController.IsRequestingToAim())
                ForceHideTaser();
            return;
        }
        if (!newState || !health.IsAlive || !belongings.IsTaserOut || !gunController.Exists()
            || GameProgress.KnowsTaserOnGamepad.Value)
            return;
        // Cancelling first restarts the wait, so repeated device changes leave one pending lesson
        // instead of several.
        lessons.CancelCalls(nameof(Lessons.ShowTaser));
        lessons.CallLater(nameof(Lessons.ShowTaser), 2);
    }
}
