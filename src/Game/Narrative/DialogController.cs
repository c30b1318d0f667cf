namespace Velorn.Game.Narrative;

/// <summary>Starts a dialog, once.</summary>
public sealed class DialogController : Component
{
    public void Activate() { }
}
