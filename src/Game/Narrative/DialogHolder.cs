namespace Velorn.Game.Narrative;

/// <summary>The voices of a level.</summary>
public sealed class DialogHolder : Component
{
    private static DialogHolder? instance;

    public AudioClip[] dialogs = [];

    public static DialogHolder? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    public bool HasDialog(string name) => dialogs.Any(voice => voice.Name == name);
}
