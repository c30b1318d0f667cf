namespace Velorn.Game.Devices;

/// <summary>Sets the speed of a clip player's default clip.</summary>
public sealed class AnimationSpeed : Component
{
    public ClipPlayer? anim;
    public float speed = 1;

    protected override void OnEnable() => anim?.Default?.Speed = speed;
}
