using Velorn.Game.Tests;
using Velorn.Scenes.Yard;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>Every device of the yard, worked by the player's own hand: looked at, used, and used again.</summary>
public sealed class DeviceYardTests : YardTest
{
    [Fact]
    public void EverySwitchWorksItsDeviceBothWays()
    {
        var faults = new List<string>();
        foreach (var bay in Yard.Bays)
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

    [Theory]
    [InlineData(0)]
    [InlineData(0.25f)]
    public void AClosingDoorPutsACubeAside(float along)
    {
        var door = World.Find("Yard/DoorsBay/Door")!.Get<PorteScript>()!;
        var cube = World.Find("Yard/BeltsBay/Cube")!;
        door.Open();
        cube.Position = door.Object.Position + new Vector3(0.1f, 0.42f, along);
        Pass(1);
        door.Close();
        Pass(2);
        var place = cube.Position - door.Object.Position;
        Assert.InRange(MathF.Abs(place.Z), 0.4f, 1.5f);
        Assert.InRange(place.Y, 0.38f, 0.45f);
        Assert.InRange(place.X, -0.5f, 0.5f);
    }

    /// <summary>What a switch works also answers a volume that the player enters, and a cinematic.</summary>
    [Fact]
    public void EveryDeviceAlsoAnswersVolumesAndCinematics()
    {
        var film = new SceneObject("Film").Add<KineScript>();
        var place = new Vector3(2, 1, -2);
        var faults = new List<string>();
        foreach (var trial in Yard.Bays.SelectMany(bay => bay.Trials))
        {
            if (trial.Switch.objectsToActivate is not [var target, ..] || Device.Of(target) is not { } device)
                continue;
            var volume = new SceneObject("Volume") { Position = place, Tag = "Trigger" };
            volume.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(1, 2, 1), true));
            volume.Add<TriggerScript>().onEnter.Add(device, nameof(Device.Activate));
            CheckChange("a volume", () => Player.Object.Position = place);
            CheckChange("a cinematic", () => InterrupteurController.AskForKineEvent(film, 0, target, 0.1f, false, false));

            void CheckChange(string source, Action drive)
            {
                var before = trial.IsOn();
                Player.Object.Position = place + new Vector3(3, 0.02f, 0);
                Pass(0.2f);
                drive();
                Pass(trial.Seconds);
                if (trial.IsOn() == before)
                    faults.Add($"{target.Path} does not answer {source}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void AWeightOnAPlateRunsAPlatform()
    {
        var shuttle = World.Find("Yard/PlatformsBay/Platform")!.Get<MovingPlatformController>()!;
        shuttle.ForceStop();
        var plate = Templates.Plates.Build(World.Find("Yard")!, new(4, 0, -2)).Runs(shuttle);
        var cube = World.Find("Yard/BeltsBay/Cube")!;
        foreach (var lies in (ReadOnlySpan<bool>)[true, false, true])
        {
            cube.Position = new Vector3(lies ? 4 : 7, 0.5f, -2);
            Pass(1.5f);
            Assert.Equal((lies, lies), (plate.activated, shuttle.activated));
        }
    }

    /// <summary>Its top ends 0.53 m from its middle, and a cube's side is 0.4 m from the cube's.</summary>
    [Theory]
    [InlineData(0.8f, true), InlineData(0.88f, true), InlineData(1, false)]
    public void WhatStandsOnAPlatesEdgePressesIt(float away, bool isPressed)
    {
        var plate = Templates.Plates.Build(World.Find("Yard")!, new(4, 0, -2));
        var cube = World.Find("Yard/BeltsBay/Cube")!;
        (cube.Position, cube.Rotation) = (new Vector3(4 + away, 0.45f, -2), Quaternion.Identity);
        Pass(1.5f);
        Assert.Equal(isPressed, plate.activated);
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
        Assert.InRange(MathF.Abs(place.Z), 0.4f, 0.8f);
        Assert.Equal(across, place.X, 0.1f);
        Assert.Equal(PlayerTemplate.Height / 2, place.Y, 0.05f);
    }

    /// <summary>To and fro for a minute, and up and down: nothing slides, shakes or sinks in.</summary>
    [Theory]
    [InlineData("Platform", 30)]
    [InlineData("Platform", 60)]
    [InlineData("Platform", 144)]
    [InlineData("Lift", 30)]
    [InlineData("Lift", 60)]
    [InlineData("Lift", 144)]
    public void APlatformCarriesThePlayerAndACube(string name, int rate)
    {
        var platform = World.Find($"Yard/PlatformsBay/{name}")!.Get<MovingPlatformController>()!;
        var cube = World.Find("Yard/BeltsBay/Cube")!;
        cube.Position = platform.Object.Position + new Vector3(-0.5f, 0.41f, 0.2f);
        Player.Object.Position = platform.Object.Position + new Vector3(0.2f, PlayerTemplate.Height / 2 + 0.02f, -0.4f);
        Advance(0.5f);
        var (playerAt, cubeAt) = (At(Player.Object), At(cube));
        var (playerShake, cubeShake, travelled) = (0f, 0f, 0f);
        for (var ride = 0; ride < 8; ride++)
        {
            if (name == "Lift")
                platform.Activate();
            Advance(4, () =>
            {
                playerShake = MathF.Max(playerShake, Vector3.Distance(At(Player.Object), playerAt));
                cubeShake = MathF.Max(cubeShake, Vector3.Distance(At(cube), cubeAt));
                travelled += platform.currentVelocity.Length();
            });
        }
        Assert.True(travelled > 12, $"went only {travelled} m");
        Assert.True(playerShake < 0.02f && cubeShake < 0.02f, $"player off by {playerShake}, cube by {cubeShake}");

        Vector3 At(SceneObject rider) => rider.Position - platform.Object.Position;

        void Advance(float seconds, Action? observe = null)
        {
            for (var i = 0; i < seconds * rate; i++)
            {
                World.Advance(1f / rate);
                observe?.Invoke();
            }
        }
    }

    /// <summary>Ridden up by its own button, called down from below, and called up again.</summary>
    [Fact]
    public void ALiftIsRiddenAndCalled()
    {
        var lift = World.Find("Yard/PlatformsBay/Lift")!;
        var calls = World.Find("Yard/PlatformsBay")!.Children.Where(child => child.Name == "Call").Select(plate => plate.FindChild("Lift call")!).ToArray();
        Assert.Equal([false, true], calls.Select(call => call.Active));
        Use(lift.FindChild("Button")!, 0.5f);
        Assert.False(calls[0].Active || calls[1].Active);
        // Pressed again on the way it only rides on.
        Use(lift.FindChild("Button")!, 4);
        Assert.Equal((2.6f, 3.6f), (lift.Position.Y, Player.Object.Position.Y), new Near(0.03f));
        Assert.Equal([true, false], calls.Select(call => call.Active));
        Use(calls[0], 4);
        Assert.Equal(0.3f, lift.Position.Y, 0.02f);
        Use(calls[1], 4);
        Assert.Equal(2.6f, lift.Position.Y, 0.02f);
        Use(lift.FindChild("Button")!, 4);
        Assert.Equal((0.3f, 1.3f), (lift.Position.Y, Player.Object.Position.Y), new Near(0.03f));
    }

    [Fact]
    public void ADoorStaysOpenForAsLongAsTheClockCounts()
    {
        var bay = World.Find("Yard/TimedBay")!;
        var door = bay.FindChild("Door")!.Get<PorteScript>()!;
        for (var round = 0; round < 2; round++)
        {
            Use(bay.FindChild("Button")!, 6);
            Assert.True(door.open);
            Pass(1);
            Assert.False(door.open);
        }
    }

    /// <summary>One hand on a key, the other pushing the mouse.</summary>
    [Fact]
    public void TheGreatDoorWantsBothHands()
    {
        var bay = World.Find("Yard/TimedBay")!;
        var door = bay.FindChild("Great door")!.Get<PorteScript>()!;
        var console = bay.FindChild("Great door console")!.Get<OpenBigDoorController>()!;
        Use(bay.FindChild("BigDoor")!, 0.5f);
        Assert.True(console.Object.Active && Player.control.IsInMiniGame);
        Input.Press(Key.A);
        Pass(3);
        Assert.Equal((1, 0), (console.gauge1!.Value, console.gauge2!.Value), new Near(0.1f));
        for (var i = 0; i < 30; i++)
        {
            Input.MoveMouse(new Vector2(20, 0));
            Pass(0.1f);
        }
        Input.Release(Key.A);
        Pass(1);
        Assert.True(door.open);
        Assert.False(Player.control.IsInMiniGame || console.Exists());
    }

    /// <summary>Wherever the pointer was, the mouse's movement counts, and Esc gives the way free: each time, and after a restart.</summary>
    [Fact]
    public void TheGreatDoorCanBeLeftAndTriedAgain()
    {
        for (var visit = 0; visit < 2; visit++)
        {
            var bay = World.Find("Yard/TimedBay")!;
            var console = bay.FindChild("Great door console")!.Get<OpenBigDoorController>()!;
            var usual = console.gauge1!.Thumb!.Colour;
            for (var time = 0; time < 2; time++)
            {
                Use(bay.FindChild("BigDoor")!, 0.5f);
                Assert.True(console.Object.Active && Player.control.IsInMiniGame && World.Input.CapturesPointer);
                Assert.Equal((0, 0, usual), (console.gauge1.Value, console.gauge2!.Value, console.gauge1.Thumb.Colour));
                Input.Press(Key.A);
                Pass(1.9f);
                Assert.NotEqual(usual, console.gauge1.Thumb.Colour);
                Press(Key.Escape);
                Input.Release(Key.A);
                Pass(1.2f);
                Assert.False(console.Object.Active || Player.control.IsInMiniGame || Player.control.IsPaused);
                Assert.True(World.Input.CapturesPointer);
            }
            World.Scenes.Load(GameScene.DeviceYard);
            Pass(1.5f);
        }

        void Press(Key key)
        {
            Input.Press(key);
            PassFrames(4);
            Input.Release(key);
        }
    }

    [Fact]
    public void ASecurityCameraShootsAtEachVisitor()
    {
        var bay = World.Find("Yard/SecurityBay")!;
        for (var visit = 0; visit < 2; visit++)
        {
            Player.Object.Position = bay.ToWorld(new(1, PlayerTemplate.Height / 2 + 0.02f, 4));
            var health = Player.health.Whole;
            Pass(1.5f);
            Assert.Equal(health - 20, Player.health.Whole);
            Player.Object.Position = bay.ToWorld(new(1, PlayerTemplate.Height / 2 + 0.02f, 1));
            Pass(0.5f);
        }
    }

    [Fact]
    public void PanelsSlideAsideForWhoeverComes()
    {
        var bay = World.Find("Yard/PanelsBay")!;
        var panel = bay.FindChild("Panel")!;
        var shut = panel.LocalPosition.X;
        var cube = bay.FindChild("Cube")!;
        for (var visit = 0; visit < 2; visit++)
        {
            cube.Position = bay.ToWorld(new(0, 0.42f, 4));
            Pass(1);
            Assert.True(MathF.Abs(panel.LocalPosition.X - shut) > 0.5f);
            cube.Position = bay.ToWorld(new(-2.6f, 0.42f, 2.5f));
            Pass(3);
            Assert.Equal(shut, panel.LocalPosition.X, 0.01f);
        }
    }

    [Fact]
    public void TheRoomIsMirroredWhileSomebodyIsThere()
    {
        var bay = World.Find("Yard/PanelsBay")!;
        var probe = bay.FindChild("Mirrored")!.Get<ReflectionProbe>()!;
        foreach (var isThere in (ReadOnlySpan<bool>)[false, true, false, true])
        {
            Player.Object.Position = bay.ToWorld(new(2, PlayerTemplate.Height / 2 + 0.02f, isThere ? 8 : 2));
            Pass(0.2f);
            Assert.Equal(isThere, probe.Enabled);
        }
    }

    [Fact]
    public void CratesRideOnTopOfEachOther()
    {
        var crates = World.Find("Yard/PlatformsBay")!.Children.Where(child => child.Name == "Crate").Select(crate => crate.Get<ReactToMovingPlatforms>()!).ToArray();
        Pass(12);
        Assert.Equal([true, true], crates.Select(crate => crate.GetActiveMovingPlatform() != null && crate.Object.Position.Y > 0));
    }

    private sealed class Near(float by) : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) =>
            MathF.Abs(a.Item1 - b.Item1) < by && MathF.Abs(a.Item2 - b.Item2) < by;

        public int GetHashCode((float, float) pair) => 0;
    }
}
