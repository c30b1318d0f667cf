/*
 * Plays chapter 2 from its checkpoints through Chapter2Player, whose Way pairs the name of a
 * checkpoint with the action that plays on from it. Load starts the level at a checkpoint and
 * hands the robot to a new player; both theories take their names from that same table, so an
 * entry added there is tested too. The remaining tests load one checkpoint and look at a single
 * thing, such as a recording in reach or the kiln after a death.
 */
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Chapter 2 in one go, and from each checkpoint to the next, as whoever loads a saved game plays it.</summary>
public sealed class Chapter2RunTests : GameTest
{
    private static readonly (string Name, Action<Chapter2Player> Play)[] way = Chapter2Player.Way;

    public static TheoryData<string> Checkpoints => [.. way.Select(part => part.Name)];

    /// <summary>On a fast display.</summary>
    [Fact]
    public void IsPlayedInOneGo()
    {
        var player = Load("Start", framesPerSecond: 144);
        way.PlayAll(player);
        Assert.True(Controls.isLoadingNextChapter);
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void GoesOnFrom(string checkpoint) => way.PlayFrom(checkpoint, Load(checkpoint));

    [Fact]
    public void TheRecordingOverThePressesIsInReach()
    {
        Load("Room1_2").VisitTheAttic();
        Assert.Null(World.FindAny("Recording5"));
    }

    [Fact]
    public void TheColourOverTheSteamIsInReach()
    {
        Load("Room3").FlyToThePipeWalk();
        Assert.True(TaserCustomizationManager.ColorIsUnlocked(ColorPack.ColorPackType.DARK_BLUE));
    }

    [Fact]
    public void NoBeltPinsAnybodyToAWall() => Assert.InRange(Load("Room1_1").StepBackFromTheHatch(), 1, 3);

    /// <summary>Presses kill easily there.</summary>
    [Fact]
    public void TheKilnKeepsItsCoresAfterADeath()
    {
        var player = Load("Room4_2");
        player.FeedWhatHoldsTheDoor();
        // The player after a death is another object, so whatever was taken from the earlier one
        // has to be fetched anew through Robot.Player.
        var before = player.Robot.Player;
        before.health.Damage(1000);
        player.Robot.Pass(15);
        Assert.NotSame(before, player.Robot.Player);
        Assert.False(World.Find("LevelDesign/Kiln/Way back")!.Get<PorteScript>()!.open);
        player.GoOnWithTheKiln();
        Assert.True(Controls.isLoadingNextChapter);
    }

    /// <summary>One that lay in the hall now holds the door, and the one from there burns. The same after each death.</summary>
    [Fact]
    public void ACoreThatHoldsTheKilnsDoorStaysThere()
    {
        var player = Load("Room4_2");
        var (door, kiln) = Sockets();
        var (held, other) = (door.m_activePowerCore!, Cores().First(core => !core.IsInsertedInPowerCoreSlot()));
        kiln.Fetch(held);
        player.Robot.Pass(1);
        door.Fetch(other);
        player.Robot.Pass(1);
        // Kept as places among the kiln's cores, not as objects, so that they can be compared with
        // whatever is found after a death. This needs GetAllInChildren to keep its order.
        var places = (Array.IndexOf(Cores(), held), Array.IndexOf(Cores(), other));
        for (var deaths = 0; deaths < 3; deaths++)
        {
            // The last time just after one of them was taken out.
            if (deaths == 2)
                kiln.OnInsert(null, false);
            player.Robot.Player.health.Damage(1000);
            player.Robot.Pass(15);
            (door, kiln) = Sockets();
            // In the third round too, though the kiln's socket was emptied just before the death:
            // an empty one would give -1 here.
            Assert.Equal(places, (Array.IndexOf(Cores(), kiln.m_activePowerCore), Array.IndexOf(Cores(), door.m_activePowerCore)));
            Assert.True(World.Find("LevelDesign/Kiln/Way back")!.Get<PorteScript>()!.open);
        }

        BlocScript[] Cores() => [.. World.Find("LevelDesign/Kiln")!.GetAllInChildren<BlocScript>().Where(core => core.isPowerCore)];
        (PowerCoreController Door, PowerCoreController Kiln) Sockets()
        {
            // The door's socket is the only one outside the burning group, and Single fails if
            // there is ever a second.
            var all = World.Find("LevelDesign/Kiln")!.GetAllInChildren<PowerCoreController>().ToArray();
            var burning = World.First<PowerCoreSlotsGroup>()!.allPowerSlots;
            return (all.Single(socket => !burning.Contains(socket)), burning[1]);
        }
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void KeepsWhoeverPlaysAtRandom(string checkpoint)
    {
        // Its result isn't needed, only the world it sets up. The index tells the restless player
        // which part of the way he starts in.
        Load(checkpoint);
        // Everything in this chapter has a roof.
        new RestlessPlayer(World, Array.FindIndex(way, part => part.Name == checkpoint))
            .Play(place => World.Physics.RayCast(place, Vector3.UnitY, 70, out _, ~0, hitTriggers: false));
    }

    /// <summary>
    /// Only the four names listed here start with the jetpack; a later checkpoint that needs it has
    /// to be added.
    /// </summary>
    private Chapter2Player Load(string checkpoint, int framesPerSecond = 60) => new(World,
        SavedGame.GoOn(World, GameScene.Level2, checkpoint, hasJetPack: checkpoint is "Room2_2" or "Room3" or "Room4" or "Room4_2", framesPerSecond));
}
