namespace Velorn.Game.Devices;

/// <summary>Destroys its object after a delay.</summary>
public sealed class Autodestroy : Component
{
    /// <summary>Game seconds.</summary>
    public float delay = 5;

    protected override void OnEnable() => CallLater(nameof(DestroyNow), delay);

    public void DestroyNow() => Object.Destroy();
}
