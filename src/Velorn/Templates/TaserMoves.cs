/*
 * Builds the table of clips and transitions that TaserHand gives to the player's Animator. Each
 * clip is written as offsets from a common resting pose, which Pose turns into absolute keys for
 * the object named Hold. Flags such as Aiming and Walking, and the trigger Shoot, choose the
 * state; most ways lead back through Idle, which then passes on to whatever flag is still on.
 */
namespace Velorn.Templates;

/// <summary>The animations of the hand with the taser.</summary>
internal static class TaserMoves
{
    private static readonly Vector3 rest = new(0.09f, -0.185f, 0.42f), restAngles = new(-1, -5, 2);

    /// <summary>Out of the picture, from where it is raised.</summary>
    private static readonly Vector3 lowered = new(0.03f, -0.3f, -0.12f), loweredTurn = new(50, -20, 0);

    /// <summary>
    /// Must stay below the poses above: Make reads them while static fields are being set, and any
    /// declared later would still be zero.
    /// </summary>
    public static readonly AnimatorStates States = Make();

    /// <summary>It starts lowered, so that the first raising begins from below.</summary>
    public static void Lower(SceneObject hold) => (hold.LocalPosition, hold.LocalAngles) = (rest + lowered, restAngles + loweredTurn);

    private static AnimatorStates Make()
    {
        // Looping clips end on the pose they begin with, so they repeat without a jump. Land and
        // Shoot play once and end at rest, where Idle begins.
        var states = new AnimatorStates()
            .Add("Lowered", Still("Lowered", lowered, loweredTurn))
            .Add("Idle", Pose("Idle", 4, true, (0, default, default), (2, new(0, -0.0025f, 0), new(0.5f, 0, 0.3f)), (4, default, default)))
            // Two steps, as the view sways: to each side, with a dip between.
            .Add("Walk", Pose("Walk", 0.78f, true,
                (0, new(0, -0.004f, 0), new(0.6f, 0, 0)), (0.195f, new(0.007f, 0.002f, 0), new(0, 0.5f, -1)),
                (0.39f, new(0, -0.004f, 0), new(0.6f, 0, 0)), (0.585f, new(-0.007f, 0.002f, 0), new(0, -0.5f, 1)),
                (0.78f, new(0, -0.004f, 0), new(0.6f, 0, 0))))
            .Add("Jump", Still("Jump", new(0.004f, -0.022f, -0.01f), new(4, 0, 2)))
            .Add("Fall", Pose("Fall", 1, true, (0, new(0, 0.018f, 0), new(-5, 0, 3)), (0.5f, new(0.002f, 0.022f, 0), new(-6, 0, 4)), (1, new(0, 0.018f, 0), new(-5, 0, 3))))
            .Add("Land", Pose("Land", 0.45f, false, (0, default, default), (0.09f, new(0, -0.045f, -0.01f), new(7, 0, -1)), (0.45f, default, default)))
            .Add("Fly", Pose("Fly", 0.24f, true, (0, new(0, -0.012f, 0), new(3, 0, 2)), (0.12f, new(0.0015f, -0.01f, 0), new(3.4f, 0, 2.3f)), (0.24f, new(0, -0.012f, 0), new(3, 0, 2))))
            .Add("Shoot", Pose("Shoot", 0.26f, false, (0, default, default), (0.035f, new(0, 0.012f, -0.055f), new(-9, 1, 2)), (0.26f, default, default)))
            .Add("Examine", Still("Examine", new(-0.06f, 0.08f, 0.03f), new(0, -60, 20)));
        // No blending, as the kick peaks after only 0.035 seconds and would be lost in a fade.
        states.ChangeFromAny("Shoot", 0, When.Triggered("Shoot"));
        states.Change("Shoot", "Idle", 0.05f, When.Played());
        // Lowers the hand from any state, while raising it again leads to Idle only.
        states.ChangeFromAny("Lowered", 0.22f, When.Off("Aiming"));
        states.Change("Lowered", "Idle", 0.2f, When.On("Aiming"));
        foreach (var from in (ReadOnlySpan<string>)["Idle", "Walk", "Jump", "Fall", "Fly"])
            states.Change(from, "Land", 0.04f, When.On("Receptioning"));
        // Waits for the end of the clip, not for Receptioning to go off, so the dip is always
        // finished unless a change from any state cuts in.
        states.Change("Land", "Idle", 0.1f, When.Played());
        foreach (var from in (ReadOnlySpan<string>)["Idle", "Walk", "Jump", "Fall"])
            states.Change(from, "Fly", 0.15f, When.On("Jetpack"));
        // Leads to Fall even if the player already stands; Fall then goes on to Idle once Falling
        // is off.
        states.Change("Fly", "Fall", 0.2f, When.Off("Jetpack"));
        foreach (var from in (ReadOnlySpan<string>)["Idle", "Walk"])
            states.Change(from, "Jump", 0.12f, When.On("Jumping"));
        foreach (var from in (ReadOnlySpan<string>)["Idle", "Walk", "Jump"])
            states.Change(from, "Fall", 0.25f, When.On("Falling"));
        states.Change("Jump", "Idle", 0.15f, When.Off("Jumping"));
        states.Change("Fall", "Idle", 0.15f, When.Off("Falling"));
        // Walk is entered from Idle alone, so a walking player who lands or shoots passes through
        // Idle first.
        states.Change("Idle", "Walk", 0.2f, When.On("Walking"));
        states.Change("Walk", "Idle", 0.25f, When.Off("Walking"));
        return states;
    }

    /// <summary>
    /// Two equal keys hold the pose for as long as the state lasts.
    /// </summary>
    private static AnimationClip Still(string name, Vector3 off, Vector3 turn) => Pose(name, 1, true, (0, off, turn), (1, off, turn));

    /// <summary>Keys away from where the hand rests.</summary>
    private static AnimationClip Pose(string name, float length, bool loops, params ReadOnlySpan<(float Time, Vector3 Off, Vector3 Turn)> keys)
    {
        var (places, turns) = (new (float, Vector3)[keys.Length], new (float, Vector3)[keys.Length]);
        for (var i = 0; i < keys.Length; i++)
        {
            // For example, the kick of Shoot at 0.035 seconds moves z from 0.42 to 0.365 and turns
            // x from -1 to -10 degrees.
            places[i] = (keys[i].Time, rest + keys[i].Off);
            turns[i] = (keys[i].Time, restAngles + keys[i].Turn);
        }
        // The name must match the object made in TaserHand.AddModel.
        return new AnimationClip(name, length, loops).Move("Hold", places).Turn("Hold", turns);
    }
}
