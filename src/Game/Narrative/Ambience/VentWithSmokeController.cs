namespace Velorn.Game.Narrative;

/// <summary>A vent with smoke.</summary>
public sealed class VentWithSmokeController : Component
{
    public SceneObject? particles;

    public void UpdateParticlesAllowed(bool state) => particles?.SetActive(state && OptionsController.showsParticles);
}
