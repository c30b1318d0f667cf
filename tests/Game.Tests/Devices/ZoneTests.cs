using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Devices;

public sealed class ZoneTests : PlayerTest
{
    private static readonly Vector3 place = new(0, 1, 10);

    /// <summary>A point every sixtieth of a second, whatever a frame takes; none while the game leaves the player alone.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(60)]
    [InlineData(144)]
    public void AZoneDrainsWhoStandsInIt(int rate)
    {
        var zone = Zone("Zone", null).Add<DOT>();
        Player.Object.Position = place with { Y = 1.05f };
        Advance(0.5f);
        Assert.Equal(70, Player.health.Whole, 6f);
        Player.control.IsPaused = true;
        var before = Player.health.Whole;
        Advance(0.3f);
        Assert.Equal(before, Player.health.Whole);
        Player.control.IsPaused = false;
        Advance(0.25f);
        Assert.Equal(before - 15, Player.health.Whole, 6f);
        zone.Object.SetActive(false);
        before = Player.health.Whole;
        Advance(0.3f);
        Assert.Equal(before, Player.health.Whole);

        void Advance(float seconds)
        {
            for (var i = 0; i < seconds * rate; i++)
                World.Advance(1f / rate);
        }
    }

    [Fact]
    public void AKillPlaneGoesAndComesBack()
    {
        var plane = new SceneObject("Plane") { Position = place, LocalScale = new Vector3(2) }.Add<KillPlaneController>();
        Zone("KillZone", plane.Object);
        Pass(0.1f);
        plane.Activate();
        Pass(0.1f);
        plane.Activate();
        Pass(0.5f);
        Assert.True(plane.GetState());
        plane.Activate();
        Pass(0.5f);
        Assert.False(plane.Object.Active);
        Player.Object.Position = place with { Y = 1.05f };
        Pass(0.2f);
        Assert.True(Player.health.IsAlive);

        plane.DissallowActivation();
        plane.Activate();
        Assert.False(plane.Object.Active);
        plane.AllowActivation();
        plane.Activate();
        Pass(0.5f);
        Assert.Equal(new Vector3(2), plane.Object.LocalScale);
        Assert.False(Player.health.IsAlive);
    }

    [Fact]
    public void AKillPlaneThatStartsForbiddenComesAtItsFirstActivation()
    {
        var plane = World.Build(() => new SceneObject("Plane") { LocalScale = new Vector3(2) }.Add<KillPlaneController>(made => made.activationAllowed = false));
        Pass(0.1f);
        Assert.False(plane.Object.Active);
        plane.AllowActivation();
        plane.Activate();
        Pass(0.5f);
        Assert.Equal((true, new Vector3(2)), (plane.GetState(), plane.Object.LocalScale));
    }

    [Fact]
    public void AFloorUnderCurrentKillsAndRestsInAPause()
    {
        var floor = new SceneObject("Floor") { Position = place }.Add<ElectrifiedGroundController>();
        var (effect, zone) = (new SceneObject("Effect", floor.Object), new SceneObject("Zone", floor.Object));
        Zone("KillZone", zone);
        floor.associatedKillzone = zone;
        World.Time.Scale = 0;
        PassFrames(2);
        Assert.False(effect.Active);
        World.Time.Scale = 1;
        PassFrames(2);
        Assert.True(effect.Active);
        floor.Activate();
        Player.Object.Position = place with { Y = 1.05f };
        Pass(0.2f);
        Assert.True(Player.health.IsAlive);
        floor.Activate();
        Pass(0.2f);
        Assert.False(Player.health.IsAlive);
    }

    private static SceneObject Zone(string name, SceneObject? parent)
    {
        var zone = new SceneObject(name, parent) { Position = place };
        zone.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(2), true));
        return zone;
    }
}
