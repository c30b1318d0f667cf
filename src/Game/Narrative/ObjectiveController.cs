namespace Velorn.Game.Narrative;

/// <summary>A task for the player, known by its text key.</summary>
public sealed class ObjectiveController : KineEventTarget
{
    public override void Activate() { }
}
