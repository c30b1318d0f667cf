namespace Velorn.Engine.Audio;

/// <summary>The ears of the player. Of several that are switched on, the latest one counts.</summary>
public sealed class AudioListener : Component
{
    protected internal override void OnEnable() => World.Sound.Add(this);

    protected internal override void OnDisable() => World.Sound.Remove(this);
}
