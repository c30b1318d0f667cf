namespace Velorn.Game.Player;

/// <summary>Special moments of the last chapter: the flower that grows where the player looks, and the box that flees.</summary>
public sealed partial class Controls
{
    /// <summary>The flower only grows on ground with this name.</summary>
    private const string FlowerGround = "AllowFlower";

    private const float FlowerDistance = 1.2f;

    /// <summary>Half the size of the free space the flower needs.</summary>
    private static readonly Vector3 flowerRoom = new(0.3f, 0.4f, 0.3f);

    /// <summary>Directions to try: straight ahead first, then further and further aside.</summary>
    private static readonly float[] flowerTurns = [0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180];

    public SceneObject? finalPandoraBox;

    /// <summary>Grows the flower in front of the player. False when there is no free ground around him.</summary>
    public bool SpawnFlower()
    {
        if (FindFlowerPlace() is not { } place)
            return false;
        if (MenuController.DebugMode)
            Log.Info("SpawnFlower!");
        PlayDialog(["PlayerLooksDown1"], 0, true, false);
        var flower = World.Templates.Create("Templates/Activable/Flower");
        flower.Position = place - new Vector3(0, 0.1f, 0);
        flower.Rotation = player.Rotation * Angles.FromEuler(0, -90, 0);
        flower.SetActive(true);
        flower.Get<FlowerController>()?.Spawn();
        RemoveHelpOverride();
        return true;
    }

    /// <summary>The flower must be reachable, not inside a desk or behind the curtain, or the story couldn't go on.</summary>
    private Vector3? FindFlowerPlace()
    {
        foreach (var turn in flowerTurns)
        {
            var above = player.ToWorld(Vector3.Transform(new Vector3(0, 0, FlowerDistance), Angles.FromEuler(0, turn, 0)));
            if (!World.Physics.RayCast(above, -player.Up, 2, out var ground, m_groundCheckLayerMask, hitTriggers: false)
                || ground.Object.Name != FlowerGround)
                continue;
            var middle = ground.Point + new Vector3(0, flowerRoom.Y + 0.1f, 0);
            if (!World.Physics.BoxOverlaps(middle, flowerRoom, player.Rotation, m_groundCheckLayerMask, hitTriggers: false)
                && !World.Physics.LineCast(envCamera.Object.Position, middle, m_groundCheckLayerMask, hitTriggers: false))
                return ground.Point;
        }
        return null;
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

    internal void PlayPadoraBoxHint() => PlayDialog(["HintDropPandoraBoxOnShadow1"], 0, true, false);
}
