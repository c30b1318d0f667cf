using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>The small hall of mirrors in the yard, solved by hand.</summary>
public sealed class MirrorTests : YardTest
{
    private readonly SceneObject bay;
    private readonly LightLaserController lamp;
    private readonly PorteScript door;
    private readonly SceneObject[] buttons;

    public MirrorTests()
    {
        bay = World.Find("Yard/MirrorsBay")!;
        lamp = bay.FindChild("Light lamp")!.Get<LightLaserController>()!;
        door = bay.FindChild("Door")!.Get<PorteScript>()!;
        buttons = [.. lamp.makeUsableOnActivate.Select(button => button.Object)];
    }

    private int Corners => lamp.Get<LineRenderer>()!.Points.Count;

    private bool MirrorsTurn => lamp.makeUsableOnActivate.All(button => button.canBeUsed);

    [Fact]
    public void EachRightTurnLengthensTheLight()
    {
        Assert.False(MirrorsTurn);
        Use(bay.FindChild("LightLaser")!, 0.5f);
        Assert.True(MirrorsTurn);
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal(i + 3, Corners);
            Assert.False(door.open);
            Use(buttons[i], 1.5f);
            // The light tells whether it stands right, and not its button.
            Assert.NotEqual(true, buttons[i].Get<InterrupteurController>()!.greenPlane?.Enabled);
        }
        Assert.Equal(5, Corners);
        Pass(0.6f);
        Assert.True(door.open);
        Assert.False(MirrorsTurn);

        // Whoever steps into the light puts it out, and can turn the mirrors again.
        Player.Object.Position = bay.Position + new Vector3(1, 1.05f, 6);
        Pass(0.2f);
        Assert.Equal((false, true), (door.open, MirrorsTurn));
        Player.Object.Position = bay.Position + new Vector3(1, 1.05f, 4);
        Pass(0.8f);
        Assert.False(door.open);
        Pass(0.4f);
        Assert.True(door.open);

        // Switched off, it leaves what it has done.
        Use(bay.FindChild("LightLaser")!, 1);
        Assert.Equal((true, false), (door.open, lamp.activated));
    }

    [Fact]
    public void ACarriedCubeStopsAllLight()
    {
        foreach (var mirror in buttons)
            mirror.Get<InterrupteurController>()!.ActivateSwitch();
        lamp.Activate();
        Pass(2.5f);
        Assert.True(door.open);
        var cube = World.Find("Yard/CarryingBay")!.Children.First(child => child.Name == "Cube").Get<BlocScript>()!;
        (cube.Object.Position, cube.Object.WorldAngles) = (bay.Position + new Vector3(1, 0.4f, 5.5f), new Vector3(0, 180, 0));
        PassFrames(2);
        Use(cube.Object, 0.1f);
        Player.view.Pitch = 0;
        Pass(0.6f);
        var hot = Lasers.Beam(bay, cube.Object.Position - bay.Position - new Vector3(2, 0, 0), 90);
        PassFrames(3);
        Assert.True(Player.belongings.HoldsCube);
        Assert.False(door.open);
        Assert.Equal(2 - Cubes.Edge / 2, Vector3.Distance(hot.Object.Position, hot.Get<LineRenderer>()!.Points[1]), 0.1f);
    }

    /// <summary>Turned again before it stands, a mirror still comes back to where it was.</summary>
    [Fact]
    public void AMirrorNeverStandsAskew()
    {
        var mirror = bay.FindChild("Mirror")!;
        var turning = mirror.Get<LightMirrorController>()!;
        turning.Activate();
        Pass(0.4f);
        turning.Activate();
        Pass(1.1f);
        Assert.Equal(45, mirror.LocalAngles.Y, 0.1f);
    }
}
