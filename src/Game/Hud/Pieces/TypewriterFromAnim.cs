namespace Velorn.Game.Hud;

/// <summary>Lets an animation clip restart a typewriter.</summary>
public sealed class TypewriterFromAnim : Component
{
    public Typewriter? tw;

    public void ResetTW() => tw?.Restart();
}
