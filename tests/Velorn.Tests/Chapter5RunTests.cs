/*
 * Plays chapter 5 from a chosen checkpoint to its two endings, the loop back to Level1 and the
 * tree after which the application quits, and checks what is saved on the way. Enter must run
 * first: it prepares the world and sets the robot that the other methods share. PlayStage and
 * PlayLoop are the long stretches that several tests have in common, and each expects the player
 * where the stretch before it, or a checkpoint, left him. Time moves only when the robot acts or
 * passes it, so the waits are part of the script.
 */
using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>Somebody plays the last chapter with keys and a mouse, to each of its ends.</summary>
public sealed class Chapter5RunTests : GameTest
{
    /// <summary>
    /// World height of the floor on which things are put down, and from which the desk's height is
    /// reckoned.
    /// </summary>
    private const float Floor = -1.6f;

    /// <summary>
    /// Null until Enter has run, and replaced each time it runs.
    /// </summary>
    private Robot robot = null!;

    /// <param name="seesCinematics">Some want none: what they bring must come all the same.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheStageOpensToWhoStandsStillAndLooksDown(bool seesCinematics)
    {
        OptionsController.disableCutscenes = !seesCinematics;
        Enter("Start");
        Assert.True(robot.Player.soulEffectsActive);
        PlayStage();
        Assert.False(robot.Player.soulEffectsActive);
    }

    [Fact]
    public void TheFlowerGrowsBesideADeskThatStandsInItsPlace()
    {
        Enter("Room1");
        var player = robot.Player;
        var desk = Keepsakes.Desk(World.Find("LevelDesign/Stage")!, Natural.Wood);
        // Puts the desk 1.2 in front of the player, where the flower would grow. Y is replaced
        // after the change to world space, so the height comes from the floor and not from the
        // player.
        desk.Position = player.Object.ToWorld(new Vector3(0, 0, 1.2f)) with { Y = Floor + 0.82f };
        desk.SetActive(true);
        robot.Pass(0.1f);
        Assert.True(player.SpawnFlower());
        robot.Pass(1);
        var flower = World.Find("Flower")!;
        // Heights are levelled to 0, so that only the distance across the floor counts.
        Assert.True(Vector3.Distance(flower.Position with { Y = 0 }, desk.Position with { Y = 0 }) > 0.5f);
        robot.LookAt(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        robot.Press(Key.E);
        robot.Pass(14);
        // The missing barrier is the sign that the stage is open; PlayStage ends on the same
        // check.
        Assert.Null(World.Find("LevelDesign/Stage/Curtain/Barrier"));
    }

    [Fact]
    public void TheRightWayLeadsBackToTheBeginning()
    {
        Enter("Room1");
        PlayStage();
        Use(World.Find("PupitrePandora")!);
        // Round the desk.
        robot.WalkTo(1.8f, 20);
        robot.WalkTo(1.8f, 25);
        robot.WalkTo(3.6f, 30);
        Assert.StartsWith("TwoDoors", InGameUIManager.Instance.dialogController?.Clip?.Name);
        robot.WalkTo(3.6f, 35.9f);
        // No dialogue at all also counts as ended, hence the fallback to false. The check before
        // it does need a clip.
        Assert.False(InGameUIManager.Instance.dialogController?.Clip?.Name.StartsWith("TwoDoors", StringComparison.Ordinal) ?? false);
        Assert.Equal("LoopEnding_CorridorStart", Saved("Last_Checkpoint"));
        PlayLoop();
    }

    [Fact]
    public void WhoComesBackToTheMuseumCanFinishToo()
    {
        Enter("LoopEnding_CorridorStart");
        PlayLoop();
    }

    [Fact]
    public void TheLeftWayLeadsToTheTreeAndOut()
    {
        Enter("Room2");
        robot.WalkTo(-3.6f, 31);
        robot.WalkTo(-3.6f, 36);
        World.Input.Feed.Press(Key.W);
        robot.Pass(2);
        World.Input.Feed.Release(Key.W);
        // Walking on through the left way has to change the scene by itself; nothing here loads
        // it.
        Assert.Equal("TreeEnding", World.Scenes.Active.Name);
        robot.Pass(2);
        Assert.Equal(4.5f, robot.Player.Object.Position.Z, 0.5f);

        robot.WalkTo(-1, 12);
        robot.WalkTo(-1, 18);
        var terminal = World.First<HackingTerminal>(includeInactive: true)!;
        Use(terminal.attachedSwitch!);
        Assert.True(robot.Player.inMiniGame);
        foreach (var sign in "=+@?$")
        {
            // A sign's place in the string is the digit to press, so = + @ ? $ become 1 3 5 4 2.
            robot.Press(Key.Key0 + "-=$+?@".IndexOf(sign));
            robot.Pass(0.4f);
        }
        robot.Pass(12);
        Assert.True(World.Find("Final tree")?.ActiveInHierarchy);
        // The tree has grown, the film has run, and the application ends with everything written.
        robot.Pass(16);
        Assert.False(World.HasQuit);
        Assert.Null(World.Find("LevelDesign"));
        robot.Pass(46);
        Assert.True(World.HasQuit);
        // Progress within the run is wiped when it ends, while the marks of finished endings and
        // the cycle count stay.
        Assert.False(VelornSave.HasKey("Current_Level") || VelornSave.HasKey("Last_Checkpoint"));
        Assert.True(VelornSave.GetBool("Game_Finished", false, true) && VelornSave.GetBool("TreeEnding_Finished", false, true));
        Assert.Equal(2, VelornSave.GetInt("Cycle_Count", 0, true));
    }

    [Theory]
    [InlineData("Level5", "Start")]
    [InlineData("Level5", "Room1")]
    [InlineData("Level5", "Room2")]
    [InlineData("Level5", "LoopEnding_CorridorStart")]
    [InlineData("TreeEnding", "Start")]
    public void KeepsWhoeverPlaysAtRandom(string level, string checkpoint)
    {
        Enter(checkpoint, level);
        // The random player gets the length of the checkpoint's name as its number: 5 for "Start",
        // 24 for the corridor. A place is accepted if a ray finds anything within 60 below it,
        // triggers included.
        new RestlessPlayer(World, checkpoint.Length)
            .Play(place => World.Physics.RayCast(place, -Vector3.UnitY, 60, out _, ~0, hitTriggers: true));
    }

    /// <summary>
    /// Expects the player at or near the start of the loop corridor, which runs along X at Z 35.9.
    /// Ends in Level1, so nothing of this level can be used afterwards.
    /// </summary>
    private void PlayLoop()
    {
        var box = World.Find("PandorasBox2")!.Get<BlocScript>()!;
        // Stared at, it runs.
        robot.WalkTo(14, 35.9f);
        robot.Face(new(60, 35.9f));
        // Remembered before he walks on, so that the box can be shown to have moved more than 1
        // ahead of him.
        var far = box.Object.Position.X;
        robot.WalkTo(22, 35.9f);
        Assert.True(box.Object.Position.X > far + 1, $"The box stays at {box.Object.Position}");

        // Backwards it does not notice.
        robot.Face(new(0, 35.9f));
        // He faces X 0, so S carries him towards higher X, to within 1.6 of the box. Getting there
        // without looking at it is what lets him take it.
        World.Input.Feed.Press(Key.S);
        for (var waited = 0f; robot.Player.Object.Position.X < box.Object.Position.X - 1.6f; waited += 0.02f)
        {
            Assert.True(waited < 10, $"Stuck at {robot.Player.Object.Position}");
            robot.Pass(0.02f);
        }
        World.Input.Feed.Release(Key.S);
        robot.Pass(0.5f);
        robot.Take(box);
        robot.Pass(7.5f);
        Assert.True(World.Find("LevelDesign/Loop/Machine")?.ActiveInHierarchy);

        robot.WalkTo(51.5f, 35.9f);
        robot.WalkTo(57.5f, 35.9f, 5.6f);
        robot.WalkTo(63.5f, 35.9f, 5.6f);
        robot.WalkTo(70.2f, 35.9f);
        robot.WalkTo(73.5f, 36.6f);
        robot.PutAt(new(73.5f, Floor, 40), new Vector2(73.5f, 36));
        // Long enough for the ending to run and load the first level, whose fresh start the next
        // checks read from the save.
        robot.Pass(30);
        Assert.Equal("Level1", World.Scenes.Active.Name);
        Assert.Equal(("Start", 1, 2), (Saved("Last_Checkpoint"), VelornSave.GetInt("Current_Level", 0, true), VelornSave.GetInt("Cycle_Count", 0, true)));
        Assert.True(VelornSave.GetBool("Game_Finished", false, true) && VelornSave.GetBool("LoopEnding_Finished", false, true));
        Assert.True(VelornSave.HasKey("PandoraLoopEndingDroppedPosition"));
    }

    private void Use(SceneObject thing)
    {
        robot.LookAt(thing.Position);
        robot.Press(Key.E);
        robot.Pass(1.5f);
    }

    private void PlayStage()
    {
        robot.WalkTo(0, -7);
        robot.WalkTo(0, 3);
        Assert.Equal("Room1", Saved("Last_Checkpoint"));
        robot.WalkTo(0, 14);
        var log = Appeared("Log");
        robot.WalkTo(0, 18.6f);
        robot.Take(log);
        // Beside the middle of the mark; the desk stands on it all the same.
        robot.PutAt(new(-3.6f, Floor, 21.3f), new Vector2(-3.6f, 17));
        robot.Pass(1.5f);
        var (mark, desk) = (World.Find("Log mark")!, World.Find("PupitreLog")!);
        // He puts the log down at Z 21.3, but the desk must stand on the mark within 0.02.
        Assert.Equal(0, Vector3.Distance(mark.Position with { Y = 0 }, desk.Position with { Y = 0 }), 0.02f);
        Assert.False(mark.FindChild("Mark")!.Active);

        // The second thing comes only after the first has its desk, so the order of log and box
        // matters.
        var box = Appeared("PandorasBox");
        robot.WalkTo(0, 18.6f);
        robot.Take(box);
        robot.PutAt(new(3.2f, Floor, 21.6f), new Vector2(3.2f, 17));
        robot.Pass(18);
        var flower = default(SceneObject);
        // Aims at a point 1.1 ahead and 1 below the body's middle, then holds still for a second.
        // That look at the ground is what brings the flower.
        robot.LookAt(robot.Player.Object.Position + robot.Player.Object.Forward * 1.1f - new Vector3(0, 1, 0));
        robot.Pass(1);
        flower = World.Find("Flower");
        Assert.NotNull(flower);
        robot.LookAt(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        robot.Press(Key.E);
        robot.Pass(14);
        Assert.False(World.Find("LevelDesign/Stage/Curtain/Barrier") != null);
    }

    /// <summary>Waits until a cinematic has brought it and given the player his hands back.</summary>
    private BlocScript Appeared(string name)
    {
        // Tries every 0.1 second for about 20 seconds and then fails with the name of what is
        // missing.
        for (var waited = 0f; waited < 20; waited += 0.1f)
        {
            // Being in the world is not enough: during a cinematic or a camera move he could not
            // take it yet.
            if (World.Find(name)?.Get<BlocScript>() is { } thing && !robot.Player.inKinematic && !robot.Player.inCameraTransition)
            {
                robot.Pass(0.5f);
                return thing;
            }
            robot.Pass(0.1f);
        }
        Assert.Fail($"{name} does not come");
        return null!;
    }

    private void Enter(string checkpoint, string level = "Level5")
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        // The checkpoint has to be saved before the level loads, because loading starts from it.
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load(level);
        robot = new Robot(World);
        robot.Pass(2.5f);
    }

    private static string Saved(string key) => VelornSave.GetString(key, "", true);
}
