namespace Velorn.Engine.Interface;

public enum PointerKind { None, Mouse, Touch }

/// <summary>The mouse or a finger, as the pages see it.</summary>
public sealed class Pointer
{
    public PointerKind Kind { get; internal init; }

    /// <summary>The finger's number.</summary>
    public int Finger { get; internal init; }

    /// <summary>In pixels of the screen from its bottom left corner.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>What it was pressed on.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>What lies under it. While it drags something, that thing itself is looked through.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>Whether it has moved too far since the press to be a click.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>What gets its movements: the pressed object, or a scroll view around it.</summary>
    internal SceneObject? Dragged { get; set; }

    /// <summary>In pixels of the window from its top left corner, as drawings count.</summary>
    internal Vector2 Pixel { get; set; }

    /// <summary>Movement since the press that nobody was told yet.</summary>
    internal Vector2 Travel { get; set; }
}
