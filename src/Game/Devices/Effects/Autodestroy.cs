namespace Velorn.Game.Devices;

/// <summary>Destroys its object after a delay.</summary>
public sealed class Autodestroy : Component
{
    /// <summary>Game seconds.</summary>
    public float delay = 5;

    protected override void OnEnable()
    {
        // A blowtorch that waits for its owner must still be there when he comes.
        if (Object.Name != "BlowTorch" || Get<DeactivateOnAwake>() == null)
            CallLater(nameof(DestroyNow), delay);
    }

    public void DestroyNow() => Object.Destroy();
}
