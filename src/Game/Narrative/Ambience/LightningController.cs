namespace Velorn.Game.Narrative;

/// <summary>A lightning flash that is switched on and off.</summary>
public sealed class LightningController : Device
{
    public bool activated;

    public override void Activate()
    {
        activated = !activated;
        if (Get<MeshRenderer>() is { } flash)
            flash.Enabled = activated;
    }
}
