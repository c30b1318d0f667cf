namespace Velorn.Engine.Interface;

public enum PointerKind { None, Mouse, Touch }

/// <summary>The mouse or a finger on the pages.</summary>
public sealed class Pointer
{
    public PointerKind Kind { get; internal init; }

    /// <summary>The finger's number.</summary>
    public int Finger { get; internal init; }

    /// <summary>In pixels of the screen from its bottom left corner.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>What it was pressed on.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object under it, ignoring the one that it drags.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>It has moved too far for a click.</summary>
    public bool IsDragging { get; internal set; }

    /// <summary>The object that receives its movements: the pressed one, or a scroll view around it.</summary>
    internal SceneObject? Dragged { get; set; }

    /// <summary>In pixels of the window from its top left corner, as drawings count.</summary>
    internal Vector2 Pixel { get; set; }

    /// <summary>Movement that was not reported yet.</summary>
    internal Vector2 Travel { get; set; }
}
