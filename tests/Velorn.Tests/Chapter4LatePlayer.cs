/*
 * Plays the later checkpoints of chapter 4 through keys, mouse and walking, one method for each
 * entry of Way. A part begins where the one before it ended, or where a loaded checkpoint puts the
 * player, so each enters its room by name before it walks. Assertions along the way stop a run
 * close to the step that failed. The public steps can also be called on their own, outside the
 * order of Way.
 */
namespace Velorn.Tests;

/// <summary>Somebody who knows the second half of the memories: what to give away, and when to turn around.</summary>
internal sealed class Chapter4LatePlayer(World world, Robot robot) : ChapterPlayer(world, robot)
{
    /// <summary>The checkpoints in their order.</summary>
    public static readonly (string Name, Action<Chapter4LatePlayer> Play)[] Way =
    [
        ("Room3c", run => run.FreeTheBirds()),
        ("Room3d", run => run.GiveTheWingsAway()),
        ("Room4", run => run.WalkToTheDuct()),
        ("Room5", run => run.TurnAround()),
    ];

    /// <summary>
    /// Includes inactive switches, and throws unless exactly one bears the name.
    /// </summary>
    private InterrupteurController Switch(string name) => World.All<InterrupteurController>(includeInactive: true).Single(one => one.Object.Name == name);

    private void FreeTheBirds()
    {
        CutTheLogFree();
        var log = World.Find("LevelDesign/Aviary/Log")!.Get<BlocScript>()!;
        Robot.Take(log);
        Walk(-3.6f, 3);
        Put(new(-1.15f, 0.16f, 5.45f), -1.15f, 2);
        WaitForHands(60);
        // Taking off half the body's height gives the height of the feet, which must be 30 within
        // 0.2.
        Assert.Equal(30, Place.Y - PlayerTemplate.Height / 2, 0.2f);
        Walk(0, 14);
    }

    /// <summary>
    /// Returns only once the hands are free again, so that FreeTheBirds can take the log straight
    /// away.
    /// </summary>
    public void CutTheLogFree()
    {
        Enter("Aviary");
        Walk(-2.6f, 2.8f);
        Walk(-2.9f, 5.4f);
        Use(Switch("CuttableTrap2").Object);
        WaitForHands();
    }

    /// <summary>Like the tin bird.</summary>
    public void CutTheCageFirst()
    {
        // Uses the other trap than CutTheLogFree and does not wait for the hands, so the caller
        // must let time pass itself.
        Enter("Aviary");
        Walk(0, 3.9f);
        Use(Switch("CuttableTrap3").Object);
    }

    private void GiveTheWingsAway()
    {
        ReadTheStars();
        Type("2413");
        Walk(0, 12.6f);
        Walk(0, 15.6f);
        RepairAndLight();
        Walk(-2.4f, 9);
        Walk(-2.4f, 11.2f);
    }

    /// <summary>Out of the window, up over the outermost planet, and home again by stepping beside the floor.</summary>
    public void ReadTheStars()
    {
        Enter("Planetarium");
        Walk(-3.4f, 5);
        Use(Nearest<InterrupteurController>(-7, 1.3f, 9.3f).Object);
        Walk(-5.4f, 7);
        World.Input.Feed.Press(Key.W);
        // W stays down until he is past Z 500 and for 1.2 seconds more. Coming back, S is held
        // until he is below the same line.
        WaitFor(() => Player.Object.Position.Z > 500);
        Robot.Pass(1.2f);
        World.Input.Feed.Release(Key.W);
        Robot.Pass(0.5f);
        var moon = World.Find("LevelDesign/Cosmos/Planet 4/Moon")!;
        World.Input.Feed.Press(Key.Space);
        // Measured at the camera, not the body: the eyes must be more than 1 above the moon before
        // Space is let go.
        WaitFor(() => Player.gameCamera.Position.Y > moon.Position.Y + 1);
        World.Input.Feed.Release(Key.Space);
        Robot.Pass(5);
        World.Input.Feed.Press(Key.S);
        WaitFor(() => Player.Object.Position.Z < 500);
        World.Input.Feed.Release(Key.S);
        Robot.Pass(0.5f);
    }

    public void Type(string code)
    {
        Enter("Planetarium");
        Walk(2.2f, 11.4f);
        var page = World.All<KeycodeController>(includeInactive: true).Single(one => one.Object.Name == "GeneratorKeycode");
        TypeInto(page, code);
    }

    private void TypeInto(KeycodeController page, string code)
    {
        Use(page.attachedSwitch!);
        foreach (var digit in code)
        {
            // Counts on the digit keys following each other: '4' - '0' is 4, which gives the
            // fourth key after Key0.
            Robot.Press(Key.Key0 + (digit - '0'));
            Robot.Pass(0.1f);
        }
        Robot.Pass(3.5f);
    }

    private void RepairAndLight()
    {
        Enter("Power house");
        Walk(0.6f, 3.4f);
        var game = World.All<ActivateGeneratorMinigame>(includeInactive: true).Single();
        Use(game.attachedSwitch!);
        Assert.True(Player.inMiniGame);
        new Mechanic(World, game, new Hands(World, "keys")).Repair();
        // The repair must both end the mini-game and leave him without the jet pack.
        Assert.False(Player.inMiniGame || Player.hasJetPack);
        Walk(0.4f, 7.6f);
        Use(Switch("Generator2").Object);
        Robot.Pass(2);
    }

    private void WalkToTheDuct()
    {
        Enter("Great stair");
        Walk(0, 4);
        Walk(0, 21);
        Walk(0, 25.4f);
        Use(Switch("BigDoor").Object);
        PushBothGauges();
        WaitForHands();
        Enter("Ward");
        Walk(0, 16);
        Walk(1, 17.6f);
        var page = World.All<KeycodeController>(includeInactive: true).Single(one => one.Object.Name == "VentKeycode");
        // A saved birth year counts only if it has four characters. With "1987" that is typed;
        // with nothing saved, or "87", it is the current year.
        TypeInto(page, (VelornSave.GetString("Player_Birth_Year", "", true) is { Length: 4 } year ? year : DateTime.Now.Year.ToString()));
        Walk(0, 17);
        Walk(0, 22.5f, 3.2f);
        Walk(0, 27);
        Shoot(World.Find("LevelDesign/Ward/Duct/Target")!.Get<InterrupteurController>()!);
        WaitForHands(40);
        Assert.True(Player.soulEffectsActive);
        Enter("White");
        Walk(0, 3);
    }

    private void PushBothGauges()
    {
        var feed = World.Input.Feed;
        feed.Press(Key.A);
        // Holds A and moves the mouse in the same frames until the mini-game ends. Each step
        // counts as 1/60 second, so after about 720 steps it fails instead of hanging.
        for (var waited = 0f; Player.inMiniGame; waited += 1 / 60f)
        {
            Assert.True(waited < 12, "The great door does not open");
            feed.MoveMouse(new Vector2(6, 0));
            Robot.Step();
        }
        feed.Release(Key.A);
    }

    private void TurnAround()
    {
        Enter("White");
        Walk(0, 24);
        Robot.Pass(5);
        // The door must be there before he turns back, since the walk back is what has to start
        // the next chapter.
        Assert.True(World.Find("LevelDesign/White/White door")?.ActiveInHierarchy);
        Walk(0, 11.2f);
        WaitFor(() => Controls.isLoadingNextChapter);
    }

    /// <summary>Until no cinematic holds him any more.</summary>
    private void WaitForHands(float longest = 20)
    {
        // Time passes before the first check, because a cinematic that has not begun yet would
        // leave the condition true at once.
        Robot.Pass(2);
        WaitFor(() => Player.CanControlCharacter() && !Player.inCameraTransition, longest);
        Robot.Pass(0.5f);
    }
}
