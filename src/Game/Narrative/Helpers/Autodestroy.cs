namespace Velorn.Game.Narrative;

/// <summary>Is gone a while after it came.</summary>
public sealed class Autodestroy : Component
{
    /// <summary>Game seconds.</summary>
    public float delay = 5;

    protected override void OnEnable() => CallLater(nameof(DestroyNow), delay);

    public void DestroyNow() => Object.Destroy();
}
