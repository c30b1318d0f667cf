using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Chapter 3 from each checkpoint to the next, as whoever loads a saved game plays it.</summary>
public sealed class Chapter3RunTests : GameTest
{
    private static readonly (string Name, Action<Chapter3Player> Play)[] way = Chapter3Player.Way;

    public static TheoryData<string> Checkpoints => [.. way.Select(part => part.Name)];

    private static string Saved => VelornSave.GetString("Last_Checkpoint", "", true);

    [Theory, MemberData(nameof(Checkpoints))]
    public void GoesOnFrom(string checkpoint)
    {
        var player = Load(checkpoint);
        var at = Array.FindIndex(way, part => part.Name == checkpoint);
        way[at].Play(player);
        if (at + 1 < way.Length)
            Assert.Equal(way[at + 1].Name, Saved);
    }

    private Chapter3Player Load(string checkpoint)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        if (checkpoint != "Start")
            VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load("Level3");
        var robot = new Robot(World);
        if (Environment.GetEnvironmentVariable("TRACE") != null)
        {
            var n = 0;
            robot.Film = () => { if (n++ % 15 == 0 && Controls.Instance is { } p) Console.Error.WriteLine($"{n / 60f:0.0} {p.Object.Position:0.0} fuel {p.GetJetPackFuel():0.0} hp {p.currentHP} {(p.GetGroundedValues() ? "ground" : "")}"); };
        }
        robot.Pass(2);
        return new Chapter3Player(World, robot);
    }
}
