namespace Velorn.Game.Hud;

/// <summary>Lets a clip begin a text anew.</summary>
public sealed class TypewriterFromAnim : Component
{
    public Typewriter? tw;

    public void ResetTW() => tw?.Restart();
}
