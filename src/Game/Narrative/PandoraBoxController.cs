namespace Velorn.Game.Narrative;

/// <summary>The box that becomes a button.</summary>
public sealed class PandoraBoxController : Component
{
    public void TransformToButton() => Controls.Instance?.SetPlayerMustLookDown(true);
}
