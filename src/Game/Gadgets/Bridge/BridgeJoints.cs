namespace Velorn.Game.Gadgets;

/// <summary>The sound of a bridge's joints: its clips call for one whenever a joint closes.</summary>
public sealed class BridgeJoints : Component
{
    public AudioSource? source;
    public AudioClip? clack;

    public void Clack()
    {
        if (clack != null)
            source?.PlayOnce(clack);
    }
}
