namespace Velorn.Game.Narrative;

/// <summary>A flash that is there or not.</summary>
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
