namespace Velorn.Game.Player;

/// <summary>The last chapter's own moments: the flower that grows where one looks, and the box that stops fleeing.</summary>
public sealed partial class Controls
{
    private const float FlowerHeight = -1.625f;

    public SceneObject? finalPandoraBox;

    /// <summary>Grows the story's flower in front of the player.</summary>
    public void SpawnFlower()
    {
        if (MenuController.DebugMode)
            Log.Info("SpawnFlower!");
        PlayDialog(["PlayerLooksDown1"], 0, true, false);
        var place = player.ToWorld(new Vector3(0, -1, 1.2f));
        var flower = World.Templates.Create("Templates/Activable/Flower");
        flower.Position = place with { Y = FlowerHeight };
        flower.Rotation = player.Rotation * Angles.FromEuler(0, -90, 0);
        flower.SetActive(true);
        if (World.Physics.RayCast(flower.Position + new Vector3(0, 0.2f, 0), -player.Up, float.PositiveInfinity, out var ground))
            flower.Position = flower.Position with { Y = ground.Point.Y - 0.1f };
        flower.Get<FlowerController>()?.Spawn();
        RemoveHelpOverride();
    }

    /// <summary>For a scene's event: the box can be caught, and the music of the first chapter comes back.</summary>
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

    internal void PlayPadoraBoxHint() => PlayDialog(["HintDropPandoraBoxOnShadow1"], 0, true, false);
}
