/*
 * Tests moving platforms, the sound of their motor and the pressure plates that run them, in
 * simulated time. Make lays a closed ring of nodes, sets a platform at the first one heading for
 * the second, and writes its events into heard in the order they come. A test then drives the
 * platform by hand, lets time pass and reads where it stands and what was heard. The path and the
 * list belong to the instance, and xUnit makes a new instance for every test case, so nothing
 * carries over.
 */
namespace Velorn.Game.Tests.Devices;

public sealed class PlatformPathTests : GameTest
{
    private readonly SceneObject path;
    private readonly List<string> heard = [];

    public PlatformPathTests() => path = new SceneObject("Path");

    /// <summary>A path along z, a node every 2 m, each waiting so long; the last one leads back to the first.</summary>
    private MovingPlatformController Make(float[] waits, string tag = "MovingPlatform", Action<MovingPlatformController>? setup = null)
    {
        for (var i = 0; i < waits.Length; i++)
            new SceneObject(i.ToString(), path) { Position = new Vector3(0, 0, i * 2) }.Add<Waypoint>(node => node.waitHere = waits[i]);
        // Linking needs a loop of its own, as a node can only point at one that exists already.
        // The modulo closes the ring: with three nodes, (2 + 1) % 3 leads the last back to 0.
        for (var i = 0; i < waits.Length; i++)
            Node(i).nextWaypoint = path.Children[(i + 1) % waits.Length];
        var platform = new SceneObject("Platform") { Tag = tag }.Add<MovingPlatformController>(made =>
        {
            (made.movingSpeed, made.currentWaypoint) = (2, path.Children[1]);
            setup?.Invoke(made);
        });
        // Listening starts when Add has returned, so an event raised during Add would be missing
        // from the list.
        platform.onActivate.Listen(() => heard.Add("on"));
        platform.onDeactivate.Listen(() => heard.Add("off"));
        platform.onEveryStartMoving.Listen(() => heard.Add("go"));
        platform.onEveryStopMoving.Listen(() => heard.Add("stop"));
        PassFrames(2);
        return platform;
    }

    private Waypoint Node(int index) => path.Children[index].Get<Waypoint>()!;

    /// <summary>
    /// Legs are 2, 2 and 4 m long. At 2 m/s the longest, from 4 back to 0, takes 2 s, so 2.2 s is
    /// enough for any of them, and the stop at the node keeps the spare time from showing.
    /// </summary>
    [Fact]
    public void StopsWhereItIsToldAndGoesOnFromThere()
    {
        var platform = Make([Waypoint.StopHere, Waypoint.StopHere, Waypoint.StopHere]);
        Assert.False(platform.Enabled);
        foreach (var place in (ReadOnlySpan<float>)[2, 4, 0])
        {
            platform.Activate();
            Pass(2.2f);
            Assert.Equal(place, platform.Object.Position.Z, 0.011f);
            Assert.Equal((false, false), (platform.activated, platform.Enabled));
        }
        // Only the first ride is compared: it starts moving before it reports being on, and stops
        // before it reports being off.
        Assert.Equal(["go", "on", "stop", "off"], heard[..4]);
    }

    /// <summary>And the next one is heard again.</summary>
    [Fact]
    public void ItsMotorFollowsTheSpeedAndStepsBackOnALongRide()
    {
        var motor = new SceneObject("Motor");
        var sound = motor.Add<AudioSource>(source => (source.Clip, source.Loop, source.Volume) = (new AudioClip("Ride", new float[8000], 8000), true, 0.8f));
        motor.Add<RideSound>(ride => ride.sound = sound);
        Ride(2);
        // Kept from the short ride as the measure for the later checks: the long ride must bring
        // the volume down to half or less, and showing the motor again must restore it while the
        // pitch stays below this one.
        var (pitch, volume) = (sound.Pitch, sound.Volume);
        Assert.Equal((1, 0.8f), (MathF.Round(pitch, 1), volume));
        Ride(10);
        Assert.InRange(sound.Volume, 0.1f, 0.4f);
        motor.SetActive(false);
        motor.SetActive(true);
        Assert.Equal((true, 0.8f), (sound.Pitch < pitch, sound.Volume));

        void Ride(float seconds)
        {
            for (var frame = 0; frame < seconds * 60; frame++)
            {
                motor.Position += new Vector3(2.5f * Frame, 0, 0);
                PassFrames(1);
            }
        }
    }

    [Fact]
    public void WaitsMovesAtItsNodesSpeedAndShowsItsThings()
    {
        var (motor, gate) = (new SceneObject("Motor", active: false), new SceneObject("Gate", active: false));
        var platform = Make([0.5f, 1], setup: made =>
        {
            // Already on when it is added, so no test step has to activate it, and it sets off
            // without first waiting out node 0's half second.
            made.activated = true;
            (Node(1).enableWhileMoving, Node(1).enableOnReach) = (motor, gate);
            Node(0).speedMultiplier = 2;
        });
        Pass(0.5f);
        Assert.Equal((true, false), (motor.Active, gate.Active));
        // The leg of 2 m at 2 m/s takes a second, half of which is over.
        Assert.Equal(0.5f, platform.GetTheoreticalRemainingTravelTime(), 0.1f);
        Pass(0.7f);
        Assert.Equal((false, true, false), (motor.Active, gate.Active, platform.currentlyMoving));
        Assert.Equal("0", platform.currentWaypoint!.Name);
        // A second of waiting, then the way back takes half a second.
        Pass(1);
        Assert.InRange(platform.Object.Position.Z, 0.3f, 1.9f);
        // 2 m/s times the multiplier 2 of node 0: the node it is heading for sets the speed, not
        // the one it leaves.
        Assert.Equal(4, platform.rawUnitsPerSecond);
    }

    [Theory]
    [InlineData(false, "on", false)]
    [InlineData(true, "off on", true)]
    public void TurnsBackWhenStoppedOnItsWayIfItMay(bool reverts, string events, bool runs)
    {
        var platform = Make([Waypoint.StopHere, Waypoint.StopHere], setup: made => made.revertIfMoving = reverts);
        platform.Activate();
        Pass(0.5f);
        heard.Clear();
        // Half a second at 2 m/s has brought it to z = 1. Without reverting it stays there; with
        // it, the metre back takes 0.5 s and fits into the 0.7 s below.
        platform.Deactivate();
        Assert.Equal(runs, platform.activated);
        Assert.Equal(reverts ? events : "off", string.Join(' ', heard.Where(one => one is "on" or "off")));
        Pass(0.7f);
        Assert.Equal(reverts ? 0 : 1, platform.Object.Position.Z, 0.1f);
    }

    [Fact]
    public void AllPlatesDownRunItAndTheFirstUpStopsIt()
    {
        var plates = new[] { "First", "Second" }.Select(name => new SceneObject(name).Add<BlocSwitchScript>()).ToArray();
        var platform = Make([0, 0], setup: made => made.BlocSwitchs = [.. plates.Select(plate => plate.Object)]);
        var seen = "";
        foreach (var (plate, pressed) in (ReadOnlySpan<(int, bool)>)[(0, true), (1, true), (0, false), (1, false)])
        {
            plates[plate].activated = pressed;
            // The plates' flags are set directly, so the platform has to be told to look at them
            // again.
            platform.CheckBlocSwitchs();
            seen += platform.activated ? "o" : "-";
        }
        Assert.Equal("-o--", seen);
    }
}
