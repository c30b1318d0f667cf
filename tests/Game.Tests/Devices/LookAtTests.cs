using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Devices;

public sealed class LookAtTests : PlayerTest
{
    private InterrupteurController Put(string name = "Switch", float ahead = 3)
    {
        var eye = Player.view.Head;
        var lever = Block(name, eye.Position + eye.Forward * ahead, new Vector3(0.4f)).Add<InterrupteurController>();
        Pass(0.2f);
        return lever;
    }

    private void Press()
    {
        Input.Press(Key.E);
        PassFrames(2);
        Input.Release(Key.E);
        PassFrames(1);
    }

    [Fact]
    public void TheSwitchInViewIsOfferedAndUsed()
    {
        var lever = Put();
        Assert.True(lever.activationIcon);
        Assert.Same(lever.Object, InGameUIManager.Instance.m_interactionObjectToFollow);
        Press();
        Assert.True(lever.activated);
        Pass(0.2f);
        lever.SetCanBeUsed(false);
        Assert.False(lever.activationIcon);
        Pass(0.2f);
        Assert.False(InGameUIManager.Instance.HasInteractionObjectHovered());
        Press();
        Assert.True(lever.activated);
    }

    /// <summary>Whoever changes the language in a pause still looks at the same thing afterwards.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void ThePromptFollowsTheLanguage(bool isCube)
    {
        if (isCube)
            Cube("Cube", 2, 0);
        else
            Put();
        Pass(0.5f);
        var label = InGameUIManager.Instance.prompt.label;
        var text = label.Text;
        for (var change = 0; change < 2; change++)
        {
            Player.SetPause(true);
            label.Text = "In the language before";
            World.Texts.Choose(change == 0 ? "Italian" : "English");
            Player.SetPause(false);
            Pass(0.5f);
            Assert.Equal((text, true), (label.Text, InGameUIManager.Instance.HasInteractionObjectHovered()));
        }
    }

    /// <summary>Before the switch has rested, and after the view has just left it.</summary>
    [Fact]
    public void APressWhileThePromptFadesCounts()
    {
        var lever = Put();
        lever.busy = true;
        Press();
        Assert.False(lever.activated);
        lever.busy = false;
        Pass(0.1f);
        Assert.True(lever.activated);

        Pass(0.5f);
        Assert.True(lever.activationIcon);
        Player.view.Yaw += 60;
        for (var frames = 0; lever.activationIcon && frames < 60; frames++)
            PassFrames(1);
        Press();
        Assert.False(lever.activated);
        Pass(0.5f);
        Press();
        Assert.False(lever.activated);
    }

    /// <summary>Nobody who aims at a switch out of reach, or just beside it, means the one he looked at before.</summary>
    [Theory]
    [InlineData(0), InlineData(3), InlineData(-5)]
    public void APressOnOneOutOfReachUsesNoOther(float aside)
    {
        var (near, eye) = (Put(), Player.view.Head);
        var far = Block("Far", eye.Position + Vector3.Transform(new Vector3(6, 0, 6), eye.Rotation), new Vector3(0.7f)).Add<InterrupteurController>();
        Pass(0.2f);
        Assert.True(near.activationIcon);
        Player.view.Yaw += 45 + aside;
        Pass(0.1f);
        Press();
        Pass(0.4f);
        Assert.Equal((false, false), (near.activated, far.activated));
    }

    [Theory]
    [InlineData(7, true)]
    [InlineData(14, false)]
    public void ItIsEnoughToLookAlmostThere(float degrees, bool isOffered)
    {
        var lever = Put();
        Player.view.Yaw += degrees;
        Pass(0.5f);
        Assert.Equal(isOffered, lever.activationIcon);
        Player.view.Yaw -= degrees;
        Pass(0.5f);
        Assert.True(lever.activationIcon);
    }

    /// <summary>
    /// A stand is below the view, or at its edge; from further away one has to look at it. On a wall, the same step aside is a larger
    /// angle from near: who comes closer must not lose the switch.
    /// </summary>
    [Theory]
    [InlineData(0, 0.6f, 0.8f, true), InlineData(0.5f, 0.6f, 0.9f, true), InlineData(-0.5f, 0.6f, 0.9f, true), InlineData(0, 0.6f, -0.8f, false), InlineData(1, 0.6f, 2.4f, false)]
    [InlineData(0.7f, 0.15f, 1.9f, true), InlineData(-0.7f, 0.15f, 1.3f, true), InlineData(0.7f, 0.15f, 4, false)]
    public void WhoStandsAtASwitchNeedNotAimAtIt(float right, float below, float ahead, bool isOffered)
    {
        var lever = Put();
        var eye = Player.view.Head;
        lever.Object.Position = eye.Position + eye.Forward * ahead + Vector3.Transform(new Vector3(right, -below, 0), eye.Rotation);
        Pass(0.5f);
        Assert.Equal(isOffered, lever.activationIcon);
    }

    [Theory]
    [InlineData("Switch", 3, false)]
    [InlineData("PupitreLog", 3, true)]
    [InlineData("Switch", 6, false)]
    public void GlassAndDistanceKeepTheHandAway(string name, float ahead, bool isOffered)
    {
        var eye = Player.view.Head;
        // One can reach past the pane with the look, but not with the hand.
        var pane = Block("Pane", eye.Position + eye.Forward, new Vector3(1, 1, 0.05f));
        pane.Layer = GameLayers.Glass;
        ActivableController.Instance!.m_layer &= ~(1 << GameLayers.Glass);
        Assert.Equal(isOffered, Put(name, ahead).activationIcon);
    }

    [Fact]
    public void WhatIsNoLongerLookedAtIsNoLongerOffered()
    {
        var eye = Player.view.Head;
        var cube = Block("Cube", eye.Position + eye.Forward * 3, new Vector3(0.8f));
        cube.Add<RigidBody>().IsKinematic = true;
        cube.Add<BlocScript>();
        Pass(0.2f);
        Assert.Same(cube, InGameUIManager.Instance.m_interactionObjectToFollow);
        Player.view.Yaw += 60;
        Pass(0.5f);
        Assert.False(InGameUIManager.Instance.HasInteractionObjectHovered());
    }

    /// <summary>It is enough to aim near a cube, but the crosshair on the one behind it means that one.</summary>
    [Theory]
    [InlineData(true, "Far"), InlineData(false, "Near")]
    public void TheCubeInTheCrosshairComesBeforeTheOneBesideIt(bool isAnotherBehind, string taken)
    {
        Cube("Near", 2, -0.6f);
        if (isAnotherBehind)
            Cube("Far", 3.2f, 0.1f);
        Pass(0.3f);
        Assert.Equal(taken, InGameUIManager.Instance.m_interactionObjectToFollow?.Name);
    }

    /// <summary>Its sign must not seem to belong to another one, which it would cover.</summary>
    [Fact]
    public void TheSignStandsOnNoOtherCube()
    {
        Cube("Near", 1.7f, 0, -0.7f);
        Pass(0.5f);
        var sign = InGameUIManager.Instance.prompt.panel;
        var above = sign.Position.Y;
        Cube("Far", 3, 0, -0.45f);
        Pass(0.5f);
        Assert.Equal("Near", InGameUIManager.Instance.m_interactionObjectToFollow?.Name);
        Assert.True(sign.Position.Y < above, $"The sign stayed at {above}");
    }

    /// <summary>A press is meant for the one on which the sign stands.</summary>
    [Fact]
    public void TheSignStandsOnNoSwitchBeforeTheOneThatItMeans()
    {
        var lever = Put(ahead: 4);
        lever.hasWordsAbove = true;
        var sign = InGameUIManager.Instance.prompt.panel;
        Pass(0.3f);
        Assert.True(sign.LocalPosition.X > 0);
        var eye = Player.view.Head;
        Block("Before it", eye.Position + Vector3.Transform(new Vector3(0.3f, 0, 2), eye.Rotation), new Vector3(0.3f)).Add<InterrupteurController>();
        Pass(0.3f);
        Assert.Same(lever.Object, InGameUIManager.Instance.m_interactionObjectToFollow);
        Assert.True(sign.LocalPosition.X < 0, $"It stayed at {sign.LocalPosition}");

        // With signs above it and its like at both sides, there is room on it.
        (lever.hasWordsAbove, lever.promptBelow) = (false, 0.6f);
        Pass(0.1f);
        var below = sign.LocalPosition.Y;
        Block("At its foot", eye.Position + Vector3.Transform(new Vector3(0, -0.35f, 2), eye.Rotation), new Vector3(0.3f)).Add<InterrupteurController>();
        Pass(0.3f);
        Assert.Same(lever.Object, InGameUIManager.Instance.m_interactionObjectToFollow);
        Assert.True(sign.LocalPosition.Y > below + 20, $"It stayed at {sign.LocalPosition}");
    }

    private void Cube(string name, float ahead, float right, float up = 0)
    {
        var eye = Player.view.Head;
        var cube = Block(name, eye.Position + Vector3.Transform(new Vector3(right, up, ahead), eye.Rotation), new Vector3(0.8f));
        cube.Tag = "Bloc";
        cube.Add<RigidBody>().IsKinematic = true;
        cube.Add<BlocScript>();
        new SceneObject("Margin", cube).Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(1.7f), true));
    }

    [Fact]
    public void NothingIsUsedWhileTheHandIsLockedOrACinematicRuns()
    {
        var lever = Put();
        ActivableController.Instance!.LockInteraction();
        Press();
        ActivableController.Instance.UnlockInteraction();
        Player.control.Take(HeldBy.Cinematic);
        Press();
        Pass(0.2f);
        Assert.Equal((false, false), (lever.activated, lever.activationIcon));
    }
}
