namespace Velorn.Game.Narrative;

/// <summary>A vent that smokes.</summary>
public sealed class VentWithSmokeController : Component
{
    public void UpdateParticlesAllowed(bool state) { }
}
