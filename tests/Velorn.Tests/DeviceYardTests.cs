/*
 * Tries the yard's devices through the player: each switch is faced, pressed with E and given its
 * time, and its state is compared before and after. The constructor loads the yard anew for each
 * test case, and the tests then read the bays from it. A further test shuts a door on the player
 * and checks where he ends up.
 */
using Velorn.Game.Tests;
using Velorn.Scenes.Yard;

namespace Velorn.Tests;

/// <summary>Every device of the yard, worked by the player's own hand: looked at, used, and used again.</summary>
public sealed class DeviceYardTests : GameTest
{
    private DeviceYard yard = null!;

    private static Controls Player => Controls.Instance!;

    public DeviceYardTests()
    {
        GameContent.AddTo(World);
        // The field is filled when the scene is built, so yard stays null until the load that
        // follows.
        World.Scenes.Add(GameScene.DeviceYard, () => yard = new DeviceYard());
        World.Scenes.Load(GameScene.DeviceYard);
        Pass(1.5f);
    }

    [Fact]
    public void EverySwitchWorksItsDeviceBothWays()
    {
        // Faults are gathered rather than asserted one by one, so a single run names every switch
        // that fails.
        var faults = new List<string>();
        foreach (var bay in yard.Bays)
        {
            foreach (var trial in bay.Trials)
            {
                var before = trial.IsOn();
                Use(trial);
                if (trial.IsOn() == before)
                    faults.Add($"{trial.Switch.Path} changes nothing");
                Use(trial);
                if (trial.IsOn() != before)
                    faults.Add($"{trial.Switch.Path} does not change it back");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>He ends up on one side of the door, on the floor, and not in a wall.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 0.1f)]
    [InlineData(0.35f, -0.2f)]
    [InlineData(-0.35f, 0.02f)]
    public void AClosingDoorMovesWhoStandsInItAside(float across, float along)
    {
        var door = World.Find("Yard/DoorsBay/Door")!.Get<PorteScript>()!;
        door.Open();
        Pass(1);
        Player.Object.Position = door.Object.Position + new Vector3(across, PlayerTemplate.Height / 2 + 0.02f, along);
        Pass(0.2f);
        door.Close();
        Pass(1);
        var place = Player.Object.Position - door.Object.Position;
        // Either side of the door will do, hence the absolute value, but he must be 0.4 to 0.8
        // away from it. Across the opening he may shift by only 0.1.
        Assert.InRange(MathF.Abs(place.Z), 0.4f, 0.8f);
        Assert.Equal(across, place.X, 0.1f);
        Assert.Equal(PlayerTemplate.Height / 2, place.Y, 0.05f);
    }

    private void Use(Trial trial)
    {
        Face(trial.Switch.Object);
        Pass(0.3f);
        Input.Press(Key.E);
        PassFrames(2);
        Input.Release(Key.E);
        // Each trial brings its own waiting time, so that a slow device is not judged halfway.
        Pass(trial.Seconds);
    }

    /// <summary>Stands before a thing and looks at it.</summary>
    private void Face(SceneObject thing)
    {
        var place = thing.Position + thing.Forward * 1.6f;
        // The ray looks up to 4 down for a floor, ignoring triggers, and he is set 0.02 above it
        // so as not to start inside it.
        Assert.True(World.Physics.RayCast(place, -Vector3.UnitY, 4, out var ground, hitTriggers: false), $"{thing.Path}: nowhere to stand");
        Player.Object.Position = ground.Point + new Vector3(0, PlayerTemplate.Height / 2 + 0.02f, 0);
        // The camera has to follow the body to its new place before the direction is measured from
        // it.
        PassFrames(2);
        var way = thing.Position - Player.gameCamera.Position;
        // Yaw is reckoned from +Z towards +X: a thing straight along Z gives 0, one along X gives
        // 90. Wanted and current angles are set together so that they agree.
        Player.m_Yaw = Player.m_CurrentYaw = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;
        Player.m_Pitch = Player.m_CurrentPitch = MathF.Asin(way.Y / way.Length()) * Angles.ToDegrees;
    }
}
