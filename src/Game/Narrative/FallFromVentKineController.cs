namespace Velorn.Game.Narrative;

/// <summary>The fall out of the vent, after which the player is changed.</summary>
public sealed class FallFromVentKineController : Component
{
    public void SetSoulEffects() { }

    public void FadeOut() { }
}
