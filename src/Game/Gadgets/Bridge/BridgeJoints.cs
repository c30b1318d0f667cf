namespace Velorn.Game.Gadgets;

/// <summary>Plays a sound for each joint that closes. Called by the bridge's clips.</summary>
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
