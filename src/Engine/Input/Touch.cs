namespace Velorn.Engine.Input;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>
/// A finger on the screen in this frame. Positions are pixels of the screen from its bottom left corner. A
/// finger that is lifted stays in the list for that frame, and its number is then free for another.
/// </summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Motion)
{
    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;

    /// <summary>Where it was in the last frame, or has come down since.</summary>
    public Vector2 Before => Position - Motion;
}
