namespace Velorn.Scenes.Level4;

/// <summary>
/// A post with the button that calls a lift. It stands in the floor and comes up only while the lift is at its other end:
/// beside a waiting lift, people would try to use it.
/// </summary>
internal sealed class CallPost : Component
{
    private const float High = 1.6f, Speed = 3;

    private SceneObject stand = null!, button = null!;
    private Vector3 up;
    private float sunk;

    /// <param name="call">The plate with the button, which is switched off while nobody needs it.</param>
    /// <param name="floor">The height of the floor in the axes of the room.</param>
    public static void Build(SceneObject call, float floor)
    {
        var foot = floor - call.LocalPosition.Y;
        var stand = call.Parent!.Group("Call post", call.LocalPosition, call.LocalAngles.Y);
        call.SetParent(stand, keepWorldPose: true);
        stand.Block("Post", new(-0.13f, foot, -0.16f), new(0.13f, foot + High, 0), Palette.Casing, 0.03f);
        stand.Loosen();
        stand.Parent!.Group("Call post's place").Add<CallPost>(post => (post.stand, post.button) = (stand, call.FindChild("Lift call")!));
    }

    protected override void OnStart()
    {
        (up, sunk) = (stand.LocalPosition, button.Active ? 0 : High);
        Stand();
    }

    protected override void OnFrame()
    {
        var goal = button.Active ? 0 : High;
        if (sunk == goal)
            return;
        sunk = Smoothing.MoveTowards(sunk, goal, Speed * Time.Delta);
        Stand();
    }

    private void Stand()
    {
        stand.LocalPosition = up - new Vector3(0, sunk, 0);
        // Below the upper floor it would hang in the view from the lift.
        stand.SetActive(sunk < High);
    }
}
