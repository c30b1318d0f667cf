namespace Velorn.Game.Gadgets;

/// <summary>Destroys its object some time after it was enabled.</summary>
public sealed class Passing : Component
{
    public float seconds = 2;

    protected override void OnEnable() => Object.Destroy(seconds);
}
