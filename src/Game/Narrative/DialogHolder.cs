/*
 * Looks up voice clips by exact name, the first match winning; Instance is the holder created
 * last, or null once that is gone.
 */
namespace Velorn.Game.Narrative;

/// <summary>The voices of a level.</summary>
public sealed class DialogHolder : Component
{
    private static DialogHolder? instance;

    public AudioClip[] dialogs = [];

    public static DialogHolder? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    public bool HasDialog(string name) => Find(name) != null;

    public AudioClip? Find(string name) => Array.Find(dialogs, voice => voice.Name == name);
}
