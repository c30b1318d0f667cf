namespace Velorn.Game.Gadgets;

/// <summary>A trap that breathes fire.</summary>
public sealed class FlameTrapController : Component
{
    public bool activated;

    public void TurnOn() => activated = true;

    public void TurnOff() => activated = false;
}
