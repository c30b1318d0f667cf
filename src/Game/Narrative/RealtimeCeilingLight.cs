namespace Velorn.Game.Narrative;

/// <summary>A lamp that can be switched.</summary>
public sealed class RealtimeCeilingLight : Component
{
    public bool activated;

    public void SwitchOn() => activated = true;

    public void SwitchOff() => activated = false;
}
