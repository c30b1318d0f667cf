namespace Velorn.Engine.Scenes;

/// <summary>A scene that is being loaded. While activation is held back, it waits at 0.9.</summary>
[Shared]
public sealed class SceneLoad
{
    internal readonly SceneEntry Entry;
    internal readonly Scene Scene;
    internal readonly IEnumerator<object?> Preparation;

    internal SceneLoad(SceneEntry entry, bool allowActivation)
    {
        Entry = entry;
        Scene = entry.Create();
        Preparation = Scene.Prepare().GetEnumerator();
        AllowActivation = allowActivation;
    }

    public bool AllowActivation { get; set; }

    public float Progress { get; internal set; }

    public bool IsDone { get; internal set; }

    /// <summary>Cancelled, by its owner or because another load has replaced it.</summary>
    public bool IsDropped { get; private set; }

    public void Drop()
    {
        if (!IsDone)
            IsDropped = true;
    }
}
