namespace Velorn.Game.Foundation;

/// <summary>Scrolls a view while up or down is held.</summary>
public sealed class ScrollWithGamepad : Component
{
    private const float Speed = 4;

    public ScrollView? scrollView;

    protected override void OnFrame()
    {
        if (!scrollView.Exists() || !scrollView.Object.ActiveInHierarchy)
            return;
        var actions = InputActionsSingleton.Instance.playerActions;
        var step = Time.Delta * Speed;
        if (World.Input.Keyboard.IsHeld(Key.DownArrow) || actions.UIDown.IsHeld)
            scrollView.Scroll(-step);
        if (World.Input.Keyboard.IsHeld(Key.UpArrow) || actions.UIUp.IsHeld)
            scrollView.Scroll(step);
    }
}
