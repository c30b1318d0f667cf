namespace Velorn.Game.Player;

/// <summary>The last chapter: the log that appears, and the box that flees.</summary>
public sealed partial class Controls
{
    public SceneObject? finalPandoraBox;

    /// <summary>The cinematic that shows the log.</summary>
    public SceneObject? logAppearKine;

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

    internal void LogAppearLevel5()
    {
        if (!logAppearKine.Exists())
            return;
        logAppearKine.Get<KineScript>()?.Play();
        logAppearKine = null;
    }
}
