namespace Velorn.Game.Player;

/// <summary>The box that flees in the last chapter.</summary>
public sealed partial class Controls
{
    public SceneObject? finalPandoraBox;

    /// <summary>For a scene's event: the box stops fleeing, and the music of the first chapter plays.</summary>
    public void RemoveAvoidPlayerOnPandora()
    {
        CancelCalls(nameof(SwitchLevel1Music));
        CancelCalls(nameof(PlayPadoraBoxHint));
        if (finalPandoraBox?.Get<PandoraTransformCorridor>()?.m_avoidPlayer is { } fleeing)
            fleeing.Enabled = false;
        CallLater(nameof(PlayPadoraBoxHint), 10);
        CallLater(nameof(SwitchLevel1Music), 1.1f);
    }

    internal void SwitchLevel1Music()
    {
        Log.Info("Switch to Level 1 Music");
        if (FallingTilesController.Instance is { } sequence)
            MusicManager.Instance.SetCurrentLevelNormalMusic(sequence.level1Music, 1, true);
        CancelCalls(nameof(SwitchLevel1Music));
    }

    internal void PlayPadoraBoxHint() => Hud.PlayDialog(["HintDropPandoraBoxOnShadow1"], canRepeat: true);
}
