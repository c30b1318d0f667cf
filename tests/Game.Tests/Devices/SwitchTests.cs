/*
 * Tests switches: who may work them, what they show, how they drive different targets, and the
 * steps they arm for a cinematic. Make and Target build a switch and a tagged device. The tests
 * then call the switch directly, either through a hit, which its rules may refuse, or through
 * ActivateSwitch and DeactivateSwitch, which drive the targets in objectsToActivate. Time passes
 * only where a start, a wait or an armed step depends on it.
 */
using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Devices;

public sealed class SwitchTests : PlayerTest
{
    private static InterrupteurController Make(string name = "Switch", Action<InterrupteurController>? setup = null) =>
        new SceneObject(name).Add<InterrupteurController>(setup);

    /// <summary>
    /// A switch picks the way to drive a target by its tag, so tag and component have to match; one
    /// test breaks this on purpose.
    /// </summary>
    private static (SceneObject, TDevice) Target<TDevice>(string tag) where TDevice : Device, new()
    {
        var target = new SceneObject(tag) { Tag = tag };
        return (target, target.Add<TDevice>());
    }

    [Fact]
    public void TheHandTheTaserAndTheScreenAreRefusedEachByItsOwnRule()
    {
        var lever = Make(setup: made => (made.delayBetween, made.ignoreLaser) = (1, true));
        lever.LaserHit();
        Assert.False(lever.activated);
        lever.FingerHit();
        // Falls into the one second wait after the first hit and is refused. Had it counted, the
        // switch would be off again.
        lever.FingerHit();
        Assert.Equal((true, true), (lever.activated, lever.busy));
        // The screen is not held up by the wait and toggles the switch at once.
        lever.ActivateFromGUI();
        Assert.False(lever.activated);
        Pass(1.1f);
        lever.FingerHit();
        Assert.True(lever.activated);
        // Making it usable ends the wait.
        lever.SetCanBeUsed(true);
        lever.FingerHit();
        Assert.False(lever.activated);
    }

    [Fact]
    public void ASwitchForOnceStaysOnAndKeepsItsLook()
    {
        var lever = Make(setup: made => (made.usableOnce, made.delayBetween) = (true, 2));
        Pass(0.1f);
        lever.FingerHit();
        Assert.Equal((true, true, false), (lever.activated, lever.busy, lever.canBeUsed));
        // It can no longer be used, yet it shows ON and not the look of a dead switch.
        Assert.Equal(InterrupteurController.ColorState.ON, lever.m_colorState);
        // Past the wait of 2 s, so the next hit is refused for being used up and not for coming
        // too early.
        Pass(2.1f);
        lever.FingerHit();
        Assert.True(lever.activated);
    }

    [Theory]
    [InlineData("Switch", "on off dead")]
    [InlineData("Keypad", "off off off")]
    [InlineData("PupitreLog", "off off off")]
    public void WhatItShowsHangsOnItsName(string name, string shown)
    {
        var lever = Make(name);
        // Two levels below the switch and built before the first frame, so the switch has to
        // search deeper than its own children when it starts.
        var button = new SceneObject("Red_btn", new SceneObject("Desk", lever.Object)).Add<MeshRenderer>();
        Pass(0.1f);
        var looks = new List<string>();
        foreach (var change in (Action[])[lever.ActivateSwitch, lever.DeactivateSwitch, lever.IsNowUnusable])
        {
            change();
            looks.Add(lever.m_colorState switch
            {
                InterrupteurController.ColorState.ON => "on",
                InterrupteurController.ColorState.OFF => "off",
                _ => "dead",
            });
        }
        Assert.Equal(shown, string.Join(' ', looks));
        // A name with Pupitre in it hides the button; the other two leave it visible.
        Assert.Equal(!name.Contains("Pupitre"), button.Enabled);
    }

    [Fact]
    public void TargetsAreDrivenEachInItsOwnWay()
    {
        var (door, opened) = Target<PorteScript>("Porte");
        var (beam, laser) = Target<Laser_H_Controller>("Laser");
        // Begins switched on, because a switch turns a laser the other way round: activating puts
        // it out and deactivating lights it again.
        laser.activated = true;
        var (page, _) = Target<KeycodeController>("Keycode");
        page.SetActive(false);
        var lamp = new SceneObject("Lamp", active: false);
        var gate = new SceneObject("Gate").Add<OcclusionPortal>();
        // Tagged as a door but without the door's component. It must be left as it is and not stop
        // the switch from driving the others.
        var broken = new SceneObject("Broken") { Tag = "Porte" };
        var lever = Make(setup: made => made.objectsToActivate = [door, beam, page, lamp, gate.Object, broken]);

        lever.ActivateSwitch();
        Assert.Equal((true, false, true, true, true), (opened.open, laser.activated, page.Active, lamp.Active, gate.IsOpen));
        lever.DeactivateSwitch();
        // The keycode page stays open: switching off does not close it, unlike the plain lamp.
        Assert.Equal((false, true, true, false, false), (opened.open, laser.activated, page.Active, lamp.Active, gate.IsOpen));
        Assert.True(broken.Active);
        // One warning for the two passes over the broken target.
        Assert.Single(Log.Recent, line => line.Level == LogLevel.Warning && line.Text.StartsWith("Broken"));
    }

    /// <summary>
    /// The name decides: TrapCut1 is shown by both directions, Icon only by switching on, and Door
    /// stays hidden either way.
    /// </summary>
    [Theory]
    [InlineData("TrapCut1", true, true)]
    [InlineData("Icon", true, false)]
    [InlineData("Door", false, false)]
    public void WhatASceneHidesIsShownBeforeItIsDriven(string name, bool isShownByOn, bool isShownByOff)
    {
        var (target, _) = Target<PorteScript>("Porte");
        target.Name = name;
        var lever = Make(setup: made => made.objectsToActivate = [target]);
        target.SetActive(false);
        lever.ActivateSwitch();
        Assert.Equal(isShownByOn, target.Active);
        // Hidden again, so that the second check sees what switching off does and not what is left
        // from before.
        target.SetActive(false);
        lever.DeactivateSwitch();
        Assert.Equal(isShownByOff, target.Active);
    }

    /// <summary>
    /// Records the messages as signs. Its methods are private and override nothing, so they are
    /// found by name: renaming them would silence the test's owner.
    /// </summary>
    private sealed class Owner : Component
    {
        public string Heard = "";

        private void OnTriggerActivated() => Heard += "+";

        private void OnTriggerDeactivated() => Heard += "-";
    }

    [Theory]
    [InlineData(false, "+-")]
    [InlineData(true, "++")]
    public void TheOwnerOfAVolumeHearsOfItsComingAndGoing(bool stays, string heard)
    {
        var owner = new SceneObject("Door").Add<Owner>();
        var volume = new SceneObject(Device.ActivateTrigger, owner.Object, active: false);
        // With m_alwaysEnable the volume is enabled in both directions, so the owner hears a
        // second coming instead of a going.
        var lever = Make(setup: made => (made.objectsToEnableOnly, made.m_alwaysEnable) = ([volume], stays));
        lever.ActivateSwitch();
        lever.DeactivateSwitch();
        Assert.Equal(heard, owner.Heard);
        Assert.Equal(stays, volume.Active);
    }

    [Fact]
    public void ACinematicArmsCancelsAndSkipsItsSteps()
    {
        var (door, opened) = Target<PorteScript>("Porte");
        var (lift, platform) = Target<MovingPlatformController>("Lift");
        var lamp = new SceneObject("Lamp", active: false);
        var film = new SceneObject("Film").Add<KineScript>(made => made.kineEvents = [door, lift, lamp]);
        Arm(1);
        Pass(0.5f);
        // Cancelled halfway through the delay. The further second goes beyond the time at which
        // the steps would have run.
        InterrupteurController.CancelKineEvents(film);
        Pass(1);
        Assert.Equal((false, false), (opened.open, lamp.Active));

        Arm(1);
        Pass(1.1f);
        Assert.Equal((true, true), (opened.open, lamp.Active));
        // A lift is only noted.
        Assert.Null(platform.currentKine);
        // A step is looked up by its object together with its index in kineEvents. The door's has
        // run, while the lift's is passed over and not marked.
        Assert.Equal((true, false), (film.IsEventAlreadyExecuted(door, 0), film.IsEventAlreadyExecuted(lift, 1)));

        void Arm(float time)
        {
            for (var i = 0; i < film.kineEvents.Count; i++)
                InterrupteurController.AskForKineEvent(film, i, film.kineEvents[i], time, false, false);
        }
    }
}
