namespace Velorn.Game.Settings;

/// <summary>An on-screen control: a button in the game, a thing to drag in the layout editor.</summary>
public sealed class ControlsLayoutElement : Component
{
    public enum ElementType { MOVEMENT, CAMERA, JUMP, SHOOT, CROUCH, STATIC_MOVE_JOY, HIDE_SHOW_TASER }

    public ElementType type;
    public bool isInGameButton;

    public void OnPress(bool state)
    {
        if (!isInGameButton || Controls.Instance is not { } player)
            return;
        switch (type)
        {
            case ElementType.JUMP when state:
                player.JumpRequestedByUIButton();
                break;
            case ElementType.JUMP:
                player.JumpUIButtonReleased();
                break;
            case ElementType.SHOOT:
                player.ShootVirtualButtonPressed(state);
                break;
            case ElementType.HIDE_SHOW_TASER when state:
                player.OnFingerEnterHideTaserButton();
                player.ToggleTaser();
                break;
            case ElementType.HIDE_SHOW_TASER:
                player.OnFingerExitHideTaserButton();
                break;
        }
    }
}
