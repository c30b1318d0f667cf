using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Chapter 1 in one go from the bed on, and from each checkpoint to the next, as whoever loads a saved game plays it.</summary>
public sealed class Chapter1RunTests : GameTest
{
    private static readonly (string Name, Action<Chapter1Player> Play)[] way = Chapter1Player.Way;

    public static TheoryData<string, int> Checkpoints
    {
        get
        {
            var data = new TheoryData<string, int>();
            foreach (var (name, _) in way)
                data.Add(name, 60);
            // Cubes fall and are put down a little differently.
            data.Add("Room5", 30);
            data.Add("Room5_1", 30);
            return data;
        }
    }

    public static TheoryData<string> Names => [.. way.Select(part => part.Name)];

    private static string Saved => VelornSave.GetString("Last_Checkpoint", "", true);

    /// <summary>Also by those who have come back to the bed from an ending, and on a fast display.</summary>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(2, 60)]
    [InlineData(3, 144)]
    public void IsPlayedFromTheBedOn(int journey, int framesPerSecond)
    {
        var robot = Prepare(framesPerSecond);
        GameProgress.Round.Value = journey;
        GameProgress.HasFinished.Value = journey > 1;
        MenuController.GetInstance()!.m_isLaunchingNewGame = true;
        World.Scenes.Load("Level1");
        robot.Pass(19.5f);
        var player = new Chapter1Player(World, robot);
        way.PlayAll(player);
        // What lies beside the way can be reached.
        Assert.Equal(3, VelornSave.GetInt("RecordingsPickedUp", 0, true));
        foreach (var colour in (ReadOnlySpan<ColorPack.ColorPackType>)[ColorPack.ColorPackType.DARK_GREEN, ColorPack.ColorPackType.DARK_CYAN, ColorPack.ColorPackType.ORANGE])
            Assert.True(TaserCustomizationManager.ColorIsUnlocked(colour), $"{colour} is out of reach");
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void GoesOnFrom(string checkpoint, int framesPerSecond)
    {
        var robot = Prepare(framesPerSecond);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load("Level1");
        robot.Pass(2);
        var at = Array.FindIndex(way, part => part.Name == checkpoint);
        way[at].Play(new Chapter1Player(World, robot));
        if (at + 1 < way.Length)
            Assert.Equal(way[at + 1].Name, Saved);
    }

    /// <summary>Nothing behind a checkpoint is saved: doors, bridge and fence stand as he left them all the same.</summary>
    [Fact]
    public void WhoGoesOnWithASavedGameCanGoBack()
    {
        var robot = Prepare(60);
        VelornSave.SaveKey("Last_Checkpoint", "Room7_2", true);
        World.Scenes.Load("Level1");
        robot.Pass(3);
        var back = new Chapter1Player(World, robot);
        back.GoBackToTheWell();
        Assert.True(robot.Player.health.Whole > 99 && robot.Player.Object.Position.X < 1);
    }

    [Theory, MemberData(nameof(Names))]
    public void KeepsWhoeverPlaysAtRandom(string checkpoint)
    {
        var robot = Prepare(60);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load("Level1");
        robot.Pass(2);
        new RestlessPlayer(World, Array.FindIndex(way, part => part.Name == checkpoint)).Play(place =>
        {
            var isInWell = MathF.Abs(place.X) < 14 && place.Z is > 12 and < 100;
            return isInWell || World.Physics.RayCast(place, -Vector3.UnitY, 30, out _, ~0, hitTriggers: false);
        });
    }

    /// <summary>To the one where he stood last: nobody has to jump over the plates again.</summary>
    [Theory, InlineData(12.5f, 44), InlineData(-12, 53)]
    public void WhoFallsIntoTheWellComesBackToItsRim(float x, float z)
    {
        var robot = Prepare(60);
        VelornSave.SaveKey("Last_Checkpoint", "Room2", true);
        World.Scenes.Load("Level1");
        robot.Pass(1.5f);
        robot.Player.Object.Position = new Vector3(x, x < 0 ? 1.65f : 1.05f, z);
        robot.Pass(0.5f);
        var start = robot.Player.Object.Position;
        for (var time = 0; time < 2; time++)
        {
            var player = robot.Player;
            player.Object.Position = new Vector3(3.5f, 1, 43);
            robot.Pass(3.5f);
            Assert.False(player.health.Lives);
            robot.Pass(6);
            Assert.NotSame(player, robot.Player);
            Assert.True(Vector3.Distance(start, robot.Player.Object.Position) < 0.1f);
        }
    }

    /// <summary>Even between the rim and the path one simply walks out of the pool, and hears until then where one is.</summary>
    [Fact]
    public void NobodyIsCaughtInThePool()
    {
        var robot = Prepare(60);
        VelornSave.SaveKey("Last_Checkpoint", "Room1", true);
        World.Scenes.Load("Level1");
        robot.Pass(3);
        foreach (var (from, to) in (ReadOnlySpan<(Vector2, Vector2)>)
            [(new(1.3f, 4.4f), new(1.6f, 7.5f)), (new(1.3f, -4.4f), new(0.2f, -4.4f)), (new(-3.5f, 0), new(0, 0)), (new(3, 3), new(5.5f, 5.5f))])
        {
            robot.Player.Object.Position = new Vector3(24.2f + from.X, 1.2f, 33 + from.Y);
            robot.Pass(1);
            Assert.Equal(FootStepController.FloorType.WATER, robot.Player.floor.Type);
            robot.WalkTo(24.2f + to.X, 33 + to.Y);
            Assert.Equal(FootStepController.FloorType.ROCKS, robot.Player.floor.Type);
        }
    }

    private Robot Prepare(int framesPerSecond)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        return new Robot(World, 1f / framesPerSecond);
    }
}
