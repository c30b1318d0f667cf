namespace Velorn.Scenes.Level5;

/// <summary>
/// Chapter 5: out of the white onto a stage, and from there by one of two doors. The plan, north (z) upwards:
/// <code>
///   day
///    |        .--museum, or the machine behind it----the first cell
///   left    right
///   two doors
///   ~curtain~
///   stage
///     |
///   white corridor
/// </code>
/// </summary>
public sealed class Level5Scene : Scene
{
    /// <summary>The height of all floors. The game expects the desks and the flower there.</summary>
    private const float Floor = -1.6f;

    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("5A5048"), Palette.Hex("1B1715"), 0.005f);
        air.Exposure = 0.66f;
        var level = new SceneObject(world, "LevelDesign");
        var at = new Vector3(0, Floor, 0);
        var shots = new SceneObject(world, "CameraAnimations") { LocalPosition = at };

        WhiteCorridor.Build(level, at - new Vector3(0, 0, WhiteCorridor.Length + Wall.Thickness));
        var stage = new Stage(level, at, shots);
        var choice = new Choice(level, at + new Vector3(0, 0, Stage.Length));
        stage.Log.objectsToActivateWithDesk = [choice.Opening(shots, choice.Left).Object];
        stage.Box.objectsToActivateWithDesk = [choice.Opening(shots, choice.Right).Object];
        foreach (var (door, desk) in (ReadOnlySpan<(PorteScript, string)>)[(choice.Left, "PupitreLog"), (choice.Right, "PupitrePandora")])
        {
            door.m_onOpen.OpensWay(choice.Checkpoint.Object.Name);
            // The doors also stand open for whoever comes back for the other one, maybe without the desks.
            door.m_onOpen.Listen(() =>
            {
                if (world.Find(desk) is { } pressed)
                    Keepsakes.LeaveDone(pressed);
            });
        }
        var memory = new StageMemory(stage, choice);

        var behind = at + new Vector3(0, 0, Stage.Length + Choice.Length + Wall.Thickness);
        WayOut.Build(level, behind + new Vector3(-Choice.Aside, 0, 0));
        var loop = new Loop(level, behind + new Vector3(Choice.Aside, 0, 0), choice.Right, shots);
        memory.IsRestoredAt(loop.AtMuseum);
        // Restores what was done before these checkpoints.
        foreach (var later in (ReadOnlySpan<CheckpointController>)[choice.Checkpoint, loop.AtMuseum])
        {
            stage.Curtain.IsOpenFrom(later);
            later.onSpawn.Add(stage.LogAppears.Object, nameof(SceneObject.DestroyNow));
        }

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Freedom.ogg");
            player.levelStillness = AudioClip.Load("Sounds/Stillness/Meadow.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/FreedomDynamic.ogg");
            player.view.Camera.FarPlane = 160;
            (player.logAppearKine, player.finalPandoraBox) = (stage.LogAppears.Object, loop.Box.Object);
            player.onGrassTurned.Listen(memory.Keep);
            stage.Curtain.Opening.onFinishedPlaying.Add(player, nameof(Controls.RemoveSoulEffectsGradually));
            // From now on one comes back here. After the changed state has ended, which would be kept.
            stage.Curtain.Opening.onFinishedPlaying.Listen(() => player.OnCheckpointPassed(choice.Checkpoint.Object.Name, choice.Checkpoint.Object));
            loop.AtTheCell.onEnter.Add(player, nameof(Controls.RemoveAvoidPlayerOnPandora));
        });
    }
}
