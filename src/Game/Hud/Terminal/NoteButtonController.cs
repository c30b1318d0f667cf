namespace Velorn.Game.Hud;

/// <summary>Plays a note on the terminal: its sign stands on the first label beside the button.</summary>
public sealed class NoteButtonController : Component
{
    public void OnClick()
    {
        if (Object.Parent?.GetInChildren<Label>() is { } sign)
            Object.SendUpwards(nameof(HackingPageController.OnHackingKeyPressed), new object[] { sign.Text });
    }
}
