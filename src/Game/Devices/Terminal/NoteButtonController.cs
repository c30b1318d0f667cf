namespace Velorn.Game.Devices;

/// <summary>Plays a note. Its sign is the first label beside the button.</summary>
public sealed class NoteButtonController : Component
{
    public string? Sign => Object.Parent?.GetInChildren<Label>()?.Text;

    public void OnClick()
    {
        if (Sign is { } sign)
            Object.SendUpwards(nameof(HackingPageController.OnHackingKeyPressed), new object[] { sign });
    }
}
