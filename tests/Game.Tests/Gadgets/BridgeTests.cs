/*
 * Checks a bridge that moves its own object by two clips of unequal length, deploying in 2 s and
 * retracting in 1 s. Build makes the bridge and counts its deploy and retract events in two
 * fields. xUnit makes a new instance of the class for each test, so the counts start at zero. The
 * tests then order moves, let world time pass and compare position, events and belt speed.
 */
namespace Velorn.Game.Tests.Gadgets;

public sealed class BridgeTests : GameTest
{
    private int deployed, retracted;

    private BridgeController Build(Action<BridgeController>? setup = null)
    {
        // Deploying covers half a unit per second and retracting a whole one, so a turn halfway
        // has to convert the place reached into a time in the other clip.
        var place = new SceneObject("Bridge");
        place.Add<ClipPlayer>()
            .Add(new AnimationClip("BridgeDeploy").Move("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (2, Vector3.UnitX))))
            .Add(new AnimationClip("BridgeRetract").Move("", AnimationClip.Curves(Curve.Linear, (0, Vector3.UnitX), (1, Vector3.Zero))));
        return place.Add<BridgeController>(bridge =>
        {
            bridge.instantAtStart = true;
            bridge.onDeploy.Listen(() => deployed++);
            bridge.onRetract.Listen(() => retracted++);
            setup?.Invoke(bridge);
        });
    }

    /// <summary>Whatever the lengths of the two clips are.</summary>
    [Fact]
    public void ItTurnsRoundWhereItIs()
    {
        var bridge = Build();
        Pass(0.1f);
        // With instantAtStart the bridge reports one retraction by itself, which is why later
        // counts of retractions are one higher than the orders given.
        Assert.Equal((0, 1), (deployed, retracted));
        bridge.Activate();
        Pass(1.5f);
        Assert.Equal(0.75f, bridge.Object.Position.X, 0.02f);
        bridge.Activate();
        Pass(0.25f);
        // Retracting from 0.75 for 0.25 s at one unit per second leads to 0.5. Starting the clip
        // at its beginning would give 0.75 instead.
        Assert.Equal(0.5f, bridge.Object.Position.X, 0.03f);
        bridge.Activate();
        Pass(0.5f);
        Assert.Equal(0.75f, bridge.Object.Position.X, 0.05f);
        bridge.Deploy();
        // Deploy on a bridge that is already deploying raises no second event.
        Assert.Equal((2, 2), (deployed, retracted));
        Pass(1);
        Assert.Equal(1, bridge.Object.Position.X);
        Assert.Equal(ClipCulling.WhileVisible, bridge.m_animationComp!.Culling);
    }

    [Fact]
    public void ABridgeOfLightFlowsWhileItCarries()
    {
        var flow = new SceneObject("Flow").Add<ClipPlayer>().Add(new AnimationClip("Flow", 1, loops: true));
        var belt = new SceneObject("Belt").Add<MovePlayer>(made => (made.moveSpeed, made.useZ) = (new Vector3(0, 0, 1), true));
        var bridge = Build(made => (made.isLightBridge, made.movePlayerComp, made.m_lightBridgeComp) = (true, belt, flow));
        bridge.Deploy();
        Assert.True(flow.IsPlaying);
        // A speed of zero stops the flow, and deploying again at that speed does not restart it. A
        // negative speed does, as it moves too.
        bridge.SetMovementSpeed(0);
        Assert.False(flow.IsPlaying);
        bridge.Retract();
        bridge.Deploy();
        Assert.False(flow.IsPlaying);
        bridge.SetMovementSpeed(-2);
        Assert.Equal(new Vector3(0, 0, -2), bridge.GetMovementSpeed());
        Assert.True(flow.IsPlaying);
    }
}
