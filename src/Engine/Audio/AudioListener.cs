namespace Velorn.Engine.Audio;

/// <summary>The listener's position. Of several enabled ones, the latest counts.</summary>
public sealed class AudioListener : Component
{
    protected internal override void OnEnable() => World.Sound.Add(this);

    protected internal override void OnDisable() => World.Sound.Remove(this);
}
