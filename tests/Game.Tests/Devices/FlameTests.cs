using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Devices;

public sealed class FlameTests : PlayerTest
{
    private readonly FlameTrapController trap;

    /// <summary>Burns for 4 s, the first time for 5, and rests for 2. Its zone reaches 4 m along z.</summary>
    public FlameTests()
    {
        var place = new SceneObject("Flame trap") { Position = new Vector3(0, 1, 10) };
        var zone = new SceneObject("Zone", place);
        zone.Add<BoxCollider>(box => (box.Centre, box.Size, box.IsTrigger) = (new Vector3(0, 0, 2), new Vector3(1, 1, 4), true));
        trap = place.Add<FlameTrapController>(made =>
        {
            (made.m_stateAtStart, made.constant, made.firstOnAddition) = (true, false, 1);
            made.dot = zone.Add<DOT>();
        });
    }

    [Fact]
    public void BurnsAndRestsInTurns()
    {
        Assert.Equal("1111100111100", Watch(13));
        trap.Activate();
        Assert.Equal("000", Watch(3));
        trap.Activate();
        Assert.Equal("1111100", Watch(7));
        // Put away in the middle of a burst, it begins anew.
        Watch(1);
        trap.Object.SetActive(false);
        trap.Object.SetActive(true);
        Assert.Equal("111110", Watch(6));
    }

    /// <summary>The pipe stays where it is, whatever the fire does.</summary>
    [Fact]
    public void ASwitchPutsItOutAndLightsItAgain()
    {
        var lever = new SceneObject("Switch").Add<InterrupteurController>(made => made.objectsToActivate = [trap.Object]);
        lever.ActivateSwitch();
        Assert.Equal((true, false), (trap.Object.Active, trap.IsOn()));
        lever.DeactivateSwitch();
        Assert.Equal((true, true), (trap.Object.Active, trap.IsOn()));
    }

    [Fact]
    public void HurtsOnlyWhereTheFireHasCome()
    {
        (trap.useDOTScaling, trap.dotScalingSpeed) = (true, 1);
        trap.TurnOff();
        Player.Object.Position = new Vector3(0, 1.05f, 13);
        Pass(0.2f);
        trap.TurnOn();
        Pass(0.4f);
        Assert.Equal(100, Player.health.Whole);
        Pass(0.6f);
        Assert.InRange(Player.health.Whole, 50, 95);
        trap.TurnOff();
        var left = Player.health.Whole;
        Pass(0.5f);
        Assert.Equal(left, Player.health.Whole);
    }

    /// <summary>Whether the zone is there in the middle of each second.</summary>
    private string Watch(int seconds)
    {
        var seen = "";
        for (var i = 0; i < seconds; i++)
        {
            Pass(0.5f);
            seen += trap.dot!.Object.Active ? '1' : '0';
            Pass(0.5f);
        }
        return seen;
    }
}
