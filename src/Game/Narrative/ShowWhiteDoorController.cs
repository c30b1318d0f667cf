namespace Velorn.Game.Narrative;

/// <summary>Shows the white door.</summary>
public sealed class ShowWhiteDoorController : Component
{
    public void Activate() { }
}
