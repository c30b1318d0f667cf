using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>A hall that lacks its last mirror, until the player takes one into his hands.</summary>
public sealed class HandMirrorTests : GameTest
{
    private readonly LightLaserController lamp;
    private readonly InterrupteurController near, far;
    private readonly SceneObject mirror;

    public HandMirrorTests()
    {
        GameContent.AddTo(World);
        new SceneObject("GUI").Add<GUIController>();
        var hall = new SceneObject("Hall");
        hall.Block("Floor", new(-2, -1, -2), new(16, 0, 14), Palette.Floor, 0);
        lamp = LightBeams.Lamp(hall, new(0, 0, 3), 90);
        lamp.Mirror(hall, new(4, 0, 3), rises: true);
        lamp.Mirror(hall, new(4, 0, 9), rises: false, buttonYaw: 90);
        near = LightBeams.Receiver(hall, new(0, 0, 9), 90);
        far = LightBeams.WideReceiver(hall, new(9, 0, 4.8f), 0, 3);
        mirror = LightBeams.HandMirror(hall, new(9, 0, 11), 90).Object;
        PlayerTemplate.Build(World, new Vector3(7, 1.05f, 12));
        Pass(1.5f);
    }

    private static Controls Player => Controls.Instance!;

    [Theory]
    [InlineData(0, true)]
    [InlineData(9, true)]
    [InlineData(-9, true)]
    [InlineData(25, false)]
    public void TheMissingMirrorIsThePlayer(float askew, bool isLit)
    {
        lamp.Activate();
        Pass(1.2f);
        Assert.True(near.activated);

        // The lamp gives the buttons back when it is switched on anew.
        lamp.Activate();
        lamp.Activate();
        lamp.makeUsableOnActivate[1].FingerHit();
        Pass(1.2f);
        Assert.False(near.activated);

        Take();
        Player.Object.Position = new Vector3(9, 1.02f, 9) - new Vector3(1, 0, 1) * 1.4f * MathF.Sqrt(0.5f);
        Player.view.Yaw = 45 + askew;
        Player.view.Pitch = 0;
        // In the hands it counts only after a while: he may want to put it down.
        Pass(2);
        Assert.False(far.activated);
        Pass(2.5f);
        Assert.True(isLit == far.activated, $"mirror at {mirror.Position}, light through {string.Join(' ', lamp.Get<LineRenderer>()!.Points)}");
    }

    /// <summary>A film in which nobody is seen would show the shadow of its frame.</summary>
    [Fact]
    public void InTheHandsItThrowsNoShadow()
    {
        var thing = mirror.Get<BlocScript>()!;
        for (var time = 0; time < 2; time++)
        {
            Assert.True(ThrowsShadow());
            thing.ActivateBloc();
            Pass(0.5f);
            Assert.False(ThrowsShadow());
            thing.DeactivateBloc();
            Pass(0.5f);
        }
        Assert.True(ThrowsShadow());

        bool ThrowsShadow() => mirror.GetAllInChildren<MeshRenderer>(includeInactive: true).Exists(part => part.CastsShadows);
    }

    /// <summary>The light is on and led towards the place where a mirror is missing.</summary>
    private SceneObject TakeWithEmptyPlace()
    {
        lamp.Activate();
        lamp.makeUsableOnActivate[1].FingerHit();
        Pass(1.2f);
        var place = new SceneObject("Empty place") { Position = new(9, LightBeams.Height, 9), LocalAngles = new(0, 45, 0) };
        mirror.Get<BlocScript>()!.emptyPlace = place;
        Take();
        return place;
    }

    /// <summary>In front of the empty place it need not be held with any care: half a step aside, looking at the floor, askew.</summary>
    [Theory]
    [InlineData(0.7f, 0, -50, 0)]
    [InlineData(0, -0.7f, -20, 40)]
    [InlineData(-0.5f, 0.5f, 10, -40)]
    [InlineData(2.1f, 2.3f, -20, 170)]
    public void TheMirrorSettlesIntoTheEmptyPlace(float x, float z, float pitch, float askew)
    {
        var place = TakeWithEmptyPlace();
        Player.Object.Position = new Vector3(8 + x, 1.02f, 8 + z);
        Player.view.Yaw = 45 + askew;
        Player.view.Pitch = pitch;
        Pass(5);
        Assert.True(far.activated, $"mirror at {mirror.Position}, light through {string.Join(' ', lamp.Get<LineRenderer>()!.Points)}");
        // Who turns away takes it along.
        Player.view.Yaw += 180;
        Pass(2);
        Assert.True(Vector3.Distance(mirror.Position, place.Position) > 1.5f);
    }

    /// <summary>The right idea: put down in the ring it is held in the light, from whichever side. Taken up again it stays in the hands, until he takes a step.</summary>
    [Theory]
    [InlineData(-1.2f, -1.2f, 45)]
    [InlineData(1, -1, 315)]
    [InlineData(-0.4f, 2.2f, 180)]
    public void WhatIsPutDownInTheRingStandsInTheLight(float x, float z, float yaw)
    {
        var place = TakeWithEmptyPlace();
        Player.Object.Position = new Vector3(9 + x, 1.02f, 9 + z);
        (Player.view.Yaw, Player.view.Pitch) = (yaw, -30);
        Pass(1);
        for (var again = 0; again < 2; again++)
        {
            Press();
            // Out of the light's way.
            Player.Object.Position = new Vector3(7.2f, 1.02f, 7.8f);
            Pass(2);
            Assert.Equal((false, true), (Player.belongings.HoldsCube, far.activated));
            Assert.Equal(0, Vector3.Distance(mirror.Position, place.Position), 0.02f);
            (Player.view.Yaw, Player.view.Pitch) = (50, -5);
            Pass(0.3f);
            Press();
            Pass(1);
            Assert.Equal((true, false), (Player.belongings.HoldsCube, far.activated));
        }
        Player.Object.Position += new Vector3(0.4f, 0, 0.3f);
        Pass(4);
        Assert.True(far.activated);
    }

    /// <summary>Whoever stood too near to the empty place for it to settle must not see it fly along with the film's view, out of the light.</summary>
    [Fact]
    public void InAFilmTheMirrorStaysInTheLight()
    {
        var place = TakeWithEmptyPlace();
        Player.Object.Position = new Vector3(9.2f, 1.02f, 8.4f);
        Player.view.Yaw = 45;
        Pass(1);
        Assert.True(Vector3.Distance(mirror.Position, place.Position) > 0.5f);

        Player.SetInCameraTransition(true);
        Player.view.Head.Position = new Vector3(10, 1.8f, 12);
        Pass(4);
        Assert.Equal(0, Vector3.Distance(mirror.Position, place.Position), 0.02f);
        Assert.True(far.activated);
        Player.SetInCameraTransition(false);
    }

    private void Take()
    {
        Player.Object.Position = new Vector3(9, 1.02f, 12);
        Player.view.Yaw = 180;
        Player.view.Pitch = -35;
        Pass(0.3f);
        Press();
        Pass(0.5f);
        Assert.True(Player.belongings.HoldsCube);
    }

    private void Press()
    {
        Input.Press(Key.E);
        PassFrames(2);
        Input.Release(Key.E);
    }
}
