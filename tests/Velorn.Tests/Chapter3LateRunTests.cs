using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>The second half of chapter 3 in one go, and from each checkpoint to the next.</summary>
public sealed class Chapter3LateRunTests : GameTest
{
    private static readonly (string Name, Action<Chapter3LatePlayer> Play)[] way = Chapter3LatePlayer.Way;

    public static TheoryData<string> Checkpoints => [.. way.Select(part => part.Name)];

    [Fact]
    public void IsPlayedInOneGo()
    {
        var player = Load("Signals");
        foreach (var (_, play) in way)
            play(player);
        Assert.True(Controls.isLoadingNextChapter);
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void GoesOnFrom(string checkpoint)
    {
        var player = Load(checkpoint);
        var at = Array.FindIndex(way, part => part.Name == checkpoint);
        way[at].Play(player);
        if (at + 1 < way.Length)
            Assert.Equal(way[at + 1].Name, VelornSave.GetString("Last_Checkpoint", "", true));
        else
            Assert.True(Controls.isLoadingNextChapter);
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void KeepsWhoeverPlaysAtRandom(string checkpoint)
    {
        Load(checkpoint);
        new RestlessPlayer(World, checkpoint.Length).Play(place => place.Y > Sea);
    }

    /// <summary>Nobody lives below the clouds.</summary>
    private const float Sea = -15;

    private Chapter3LatePlayer Load(string checkpoint)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        VelornSave.SaveKey("Has_JetPack", "Yes", true);
        World.Scenes.Load("Level3");
        var robot = new Robot(World);
        robot.Pass(2);
        return new Chapter3LatePlayer(World, robot);
    }
}
