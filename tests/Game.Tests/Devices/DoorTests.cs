/*
 * Checks two kinds of door: PorteScript, which plays an "Open" clip, and Door, whose panel a
 * DoorManager slides when a body enters its volume. Make builds the object tree for the first
 * kind, and Way reads how far its clip has moved the panels. The tests step simulated time with
 * Pass and PassFrames between calls, so their waits are tied to the clip length or to the ease and
 * wait times.
 */
namespace Velorn.Game.Tests.Devices;

public sealed class DoorTests : GameTest
{
    /// <summary>
    /// The clip moves porte1 by one unit in this one second, so at normal speed half the time is
    /// about half the way.
    /// </summary>
    private const float Length = 1;

    private static PorteScript Make(string name = "Door", string tag = "Porte", Action<PorteScript>? setup = null)
    {
        var door = new SceneObject(name) { Tag = tag };
        var mesh = new SceneObject("Mesh", door);
        mesh.Add<ClipPlayer>().Add(new AnimationClip("Open").Move("porte1", (0, Vector3.Zero), (Length, Vector3.UnitX)));
        foreach (var part in (string[])["droite", "gauche"])
        {
            // The first pass creates porte1 and the second finds it, so both panels hang under the
            // one object that the clip moves.
            var panel = new SceneObject(part, mesh.FindChild("porte1") ?? new SceneObject("porte1", mesh));
            panel.Add<MeshRenderer>();
            new SceneObject(part + "Red", panel).Add<MeshRenderer>();
        }
        // The script is added last, so the mesh, clip and renderers already exist when it is set
        // up.
        return door.Add(setup);
    }

    private static float Way(PorteScript door) => door.Object.FindChild("Mesh/porte1")!.LocalPosition.X;

    [Theory]
    [InlineData(false, 1, 1)]
    [InlineData(true, 1, 2)]
    [InlineData(false, 0.5f, 0.5f)]
    [InlineData(true, 0.5f, 0.5f)]
    public void OpensAtItsSpeed(bool speedRun, float once, float speed)
    {
        var door = Make();
        PassFrames(2);
        OptionsController.speedRunMode = speedRun;
        // A value of 1 stands for no override. The last row shows that an override replaces the
        // speed run's doubling: 0.5, not 0.5 times 2.
        if (once != 1)
            door.SetTemporarySpeedOverride(once);
        door.Open();
        // The second call must neither restart the clip nor change its speed.
        door.Open();
        Pass(0.25f);
        // The clip starts and ends gently; its time tells the speed.
        Assert.Equal(0.25f * speed, door.m_animationToUse!["Open"]!.Time, 0.02f);
        // The override serves one opening and is then cleared.
        Assert.False(door.useOverridenAnimValue);
    }

    [Fact]
    public void TurnsRoundHalfWayAndShutsOffTheRoomsOnlyAtTheEnd()
    {
        var door = Make(setup: made => made.portal = made.Object.Add<OcclusionPortal>());
        PassFrames(2);
        door.Activate();
        Pass(0.5f);
        var half = Way(door);
        door.Activate();
        PassFrames(1);
        Assert.Equal(half, Way(door), 0.05f);
        // The open flag changes as soon as closing begins, while the portal stays open because the
        // panels still leave a gap.
        Assert.Equal((false, true), (door.open, door.portal!.IsOpen));
        Pass(0.6f);
        Assert.Equal(0, Way(door), 0.001f);
        // Opened again before its time, it stays open.
        door.Activate();
        // Only 0.6 seconds passed since the closing began, so a shut-off timed for the full clip
        // length would fall within this wait and must not take effect.
        Pass(Length);
        Assert.True(door.portal.IsOpen);
        door.Close();
        Pass(Length + 0.1f);
        Assert.False(door.portal.IsOpen);
        door.Close();
        Assert.False(door.open);
        // On a shut door Deactivate opens it, so it does not mean the same as Close.
        door.Deactivate();
        Assert.True(door.open);
    }

    [Theory]
    [InlineData("Door", "Porte", false, "red green red")]
    [InlineData("Door", "Porte", true, "green green red")]
    [InlineData("Door Auto", "Untagged", false, "green green green")]
    public void ItsColourSaysWhetherItLetsOneThrough(string name, string tag, bool staysGreen, string colours)
    {
        var door = Make(name, tag, made =>
        {
            made.stayGreenAtStart = staysGreen;
            made.activationTrigger = new SceneObject(Device.ActivateTrigger, made.Object);
            made.activationTriggerCollider = made.activationTrigger.Add<BoxCollider>(box => box.IsTrigger = true);
        });
        PassFrames(2);
        var seen = new List<string> { Colour() };
        door.Open();
        seen.Add(Colour());
        door.Close();
        seen.Add(Colour());
        Assert.Equal(colours, string.Join(' ', seen));

        string Colour()
        {
            // Exactly one of the normal and red renderers may be on, whatever isRed says.
            Assert.NotEqual(door.m_rightDoorRenderer!.Enabled, door.m_rightDoorRedRenderer!.Enabled);
            return door.isRed ? "red" : "green";
        }
    }

    [Fact]
    public void WaitsForAllItsPlates()
    {
        var plates = new[] { "First", "Second" }.Select(name => new SceneObject(name).Add<BlocSwitchScript>()).ToArray();
        var door = Make(setup: made => made.BlocSwitchs = [.. plates.Select(plate => plate.Object)]);
        PassFrames(2);
        var seen = "";
        // Both plates must be pressed: the door opens at the second step, stays open when the
        // check is repeated, and shuts as soon as one plate is released.
        foreach (var (plate, pressed) in (ReadOnlySpan<(int, bool)>)[(0, true), (1, true), (1, true), (0, false), (1, false)])
        {
            plates[plate].activated = pressed;
            door.CheckBlocSwitchs();
            seen += door.open ? "o" : "-";
        }
        Assert.Equal("-oo--", seen);
    }

    [Fact]
    public void TheFirstDoorOfAChapterDoesNotWaitForSkippedTalk()
    {
        OptionsController.disableCutscenes = true;
        // The two doors differ only in name, and 1.2 seconds is far short of their openIn of 10.
        var first = Make("PorteDebut", setup: door => door.openIn = 10);
        var other = Make(setup: door => door.openIn = 10);
        Pass(1.2f);
        Assert.Equal((true, false), (first.open, other.open));
    }

    [Fact]
    public void PanelsSlideForWhoeverComesAndBack()
    {
        var panel = new SceneObject("Panel", new SceneObject("Turned") { LocalAngles = new Vector3(0, 90, 0) }) { LocalPosition = new Vector3(0, 1, 0) };
        var door = panel.Add<Door>(made => (made.translateValue, made.easeTime, made.waitTime) = (1, 0.5f, 1));
        var volume = new SceneObject("Volume") { Position = new Vector3(5, 0, 0) };
        volume.Add<BoxCollider>(box => box.IsTrigger = true);
        volume.Add<DoorManager>(manager => manager.door1 = door);
        var cube = new SceneObject("Cube");
        cube.Add<BoxCollider>();
        cube.Add<RigidBody>(body => body.UsesGravity = false);
        Pass(0.2f);
        cube.Position = volume.Position;
        Pass(0.7f);
        // The slide runs along the panel's local X axis. Under a parent turned by 90 degrees, a
        // move along world X would show up in local Z instead.
        Assert.Equal(new Vector3(-1, 1, 0), panel.LocalPosition);
        // Easing out takes 0.5 seconds, waiting 1 and easing back 0.5, so the panel is home after
        // about 2 of the 2.3 seconds, although the cube has not left the volume.
        Pass(1.6f);
        Assert.Equal(new Vector3(0, 1, 0), panel.LocalPosition);
    }
}
