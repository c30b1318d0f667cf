namespace Velorn.Game.Gadgets;

/// <summary>A bridge that extends and draws back.</summary>
public sealed class BridgeController : KineEventTarget
{
    public bool activated;

    public override void Activate()
    {
        activated = !activated;
        ReportToKine();
    }
}
