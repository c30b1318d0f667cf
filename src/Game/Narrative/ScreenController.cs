namespace Velorn.Game.Narrative;

/// <summary>A monitor in the world.</summary>
public sealed class ScreenController : Component
{
    public enum ColorType { CYAN, RED, GREEN }

    public void Activate() { }
}
