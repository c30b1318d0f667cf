namespace Velorn.Game.Player;

/// <summary>Special moments of the last chapter: the flower that grows where the player looks, and the box that flees.</summary>
public sealed partial class Controls
{
    public SceneObject? finalPandoraBox;

    /// <summary>The page with help for looking down.</summary>
    private const string LookDownHelpPage = "chapter-5-puzzle-hints#stage";

    public void SetPlayerMustLookDown(bool newState)
    {
        StartRoutine(flower.Begin());
        hints.SetHelpPage(LookDownHelpPage);
    }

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

    internal void PlayPadoraBoxHint() => PlayDialog(["HintDropPandoraBoxOnShadow1"], canRepeat: true);
}
