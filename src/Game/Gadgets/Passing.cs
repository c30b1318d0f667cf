namespace Velorn.Game.Gadgets;

/// <summary>Goes for good, some time after it was switched on.</summary>
public sealed class Passing : Component
{
    public float seconds = 2;

    protected override void OnEnable() => Object.Destroy(seconds);
}
