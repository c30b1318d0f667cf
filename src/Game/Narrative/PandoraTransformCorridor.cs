namespace Velorn.Game.Narrative;

/// <summary>On the last Pandora box: turns the corridor into another one.</summary>
public sealed class PandoraTransformCorridor : Component
{
    public AvoidPlayer? m_avoidPlayer;
}
