using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>The second half of chapter 4 in one go, and from each checkpoint to the next, as whoever loads a saved game plays it.</summary>
public sealed class Chapter4LateRunTests : GameTest
{
    private static readonly (string Name, Action<Chapter4LatePlayer> Play)[] way = Chapter4LatePlayer.Way;

    public static TheoryData<string> Checkpoints => [.. way.Select(part => part.Name)];

    private static string Saved => VelornSave.GetString("Last_Checkpoint", "", true);

    /// <param name="seesCinematics">Some want none: they get to the same places.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void IsPlayedInOneGo(bool seesCinematics)
    {
        OptionsController.disableCutscenes = !seesCinematics;
        var player = Load("Room3c");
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
            Assert.Equal(way[at + 1].Name, Saved);
    }

    private Chapter4LatePlayer Load(string checkpoint)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load("Level4");
        var robot = new Robot(World);
        robot.Pass(2);
        robot.Player.hasBlowTorch = true; // TODO
        return new Chapter4LatePlayer(World, robot);
    }
}
