/*
 * Loads chapter 3 at a saved checkpoint, lets a scripted player act from there, and checks the
 * checkpoint saved next, the objects in the scene or whether the player is still alive. The table
 * way drives it: its names feed the theories, and its order says which checkpoint must follow
 * which. Load has to come first in each test, because it writes the checkpoint, loads the scene
 * and builds the robot.
 */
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
        // The last part has no successor, so there the test asks only that it plays through
        // without a failure.
        if (at + 1 < way.Length)
            Assert.Equal(way[at + 1].Name, Saved);
    }

    [Fact]
    public void WhatIsHiddenCanBeFound()
    {
        Load("Start").GoUnderTheFirstRoof();
        Assert.Null(World.FindAny("Recording7"));
        Load("Roofs2").ClimbTheHighestMast();
        Assert.True(TaserCustomizationManager.ColorIsUnlocked(ColorPack.ColorPackType.YELLOW));
        Load("Chimneys").LookIntoTheTallestChimney();
        Assert.False(World.FindAny("Santa")!.Active);
    }

    [Fact]
    public void NobodyLeavesTheSundialWithoutAllItsLight()
    {
        Load("Sundial").TryTheShutDoor();
        Assert.Equal("Sundial", Saved);
    }

    [Fact]
    public void ThereIsNoWayOnFromTheChimneysRoof()
    {
        var player = Load("Chimneys");
        player.FlyNorthFromTheChimney();
        Assert.False(Controls.Instance!.alive);
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void KeepsWhoeverPlaysAtRandom(string checkpoint)
    {
        Load(checkpoint);
        // The limits are exclusive and Z has no upper one: (0, 0, 500) passes, (0, -20, 0) does
        // not.
        new RestlessPlayer(World, Array.FindIndex(way, part => part.Name == checkpoint)).Play(place => place is { Y: > -20 and < 60, X: > -80 and < 110, Z: > -60 });
    }

    private Chapter3Player Load(string checkpoint)
    {
        // One test may call this several times on the same world, so content and front end are
        // added only while no scene is known.
        if (World.Scenes.All.Count == 0)
        {
            GameContent.AddTo(World);
            FrontEndTemplate.Build(World);
        }
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load("Level3");
        var robot = new Robot(World);
        if (Environment.GetEnvironmentVariable("TRACE") != null)
        {
            var n = 0;
            // Counts each call but prints on the 1st, 16th, 31st and so on. The time shown is
            // right only at 60 calls a second.
            robot.Film = () => { if (n++ % 15 == 0 && Controls.Instance is { } p) Console.Error.WriteLine($"{n / 60f:0.0} {p.Object.Position:0.0} fuel {p.GetJetPackFuel():0.0} hp {p.currentHP} {(p.GetGroundedValues() ? "ground" : "")}"); };
        }
        robot.Pass(2);
        return new Chapter3Player(World, robot);
    }
}
