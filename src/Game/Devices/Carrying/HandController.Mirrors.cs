namespace Velorn.Game.Devices;

/// <summary>
/// A carried mirror stays upright and only turns with the player. Where a mirror is missing, it moves into the empty place
/// by itself, for as long as the player stands about right.
/// </summary>
public sealed partial class HandController
{
    /// <summary>How far below the eyes it is held, in metres: one looks over its upper edge.</summary>
    private const float MirrorLowered = 0.5f;

    /// <summary>How far the player may stand from the right spot, in metres, and look aside, in degrees: to begin, and until it comes free again.</summary>
    private static readonly (float Away, float Askew) begins = (1.4f, 60), ends = (1.8f, 80);

    /// <summary>Nearer to the empty place, in metres, he stands in it himself.</summary>
    private const float InTheWay = 0.75f;

    /// <summary>Seconds for moving into the place.</summary>
    private const float SettleTime = 0.22f;

    /// <summary>From 0, in the hands, to 1, in the empty place.</summary>
    private float settled;
    private float settleRate;
    private bool isSettling;

    /// <summary>How near to the middle of the empty place, in metres, a mirror that is put down goes into it: as near as a hand reaches.</summary>
    private const float Touching = 1.5f;

    /// <summary>
    /// Taken up at the empty place itself, it stays in the hands until the player has turned, or taken a step: nothing
    /// solves itself.
    /// </summary>
    private bool mayComeBack;
    private const float OneStep = 0.5f;
    private Vector3 takenFrom;

    /// <summary>Where it was last held, apart from the empty place.</summary>
    private (Vector3 Place, Quaternion Rotation) inHands;

    internal bool IsMirrorInPlace => settled > 0.9f && controlScript is { belongings.Cube: { isMirror: true, activated: true } };

    private (Vector3 Place, Quaternion Rotation) HoldMirror(BlocScript mirror, Vector3 place, Quaternion heading, float yaw)
    {
        inHands = (place, heading);
        if (!mirror.emptyPlace.Exists())
        {
            settled = settleRate = 0;
            return inHands;
        }
        var goal = mirror.emptyPlace;
        var side = Facing(goal);
        var feet = goal.Position - Vector3.Transform(Vector3.UnitZ, side) * zoffsetMirror;
        var (away, askew) = isSettling ? ends : begins;
        var isBefore = FlatDistance(eyes, feet) < away && FlatDistance(eyes, goal.Position) > InTheWay
            && MathF.Abs(Angles.Difference(yaw, Angles.ToEuler(side).Y)) < askew;
        mayComeBack |= !isBefore || FlatDistance(eyes, takenFrom) > OneStep;
        isSettling = isBefore && mayComeBack;
        return MoveToPlace(goal, isSettling);
    }

    private (Vector3 Place, Quaternion Rotation) MoveToPlace(SceneObject goal, bool isThere)
    {
        settled = Smoothing.Damp(settled, isThere ? 1 : 0, ref settleRate, SettleTime, Time.Delta);
        return (Vector3.Lerp(inHands.Place, goal.Position, settled), Quaternion.Slerp(inHands.Rotation, Facing(goal), settled));
    }

    /// <summary>Both sides of a mirror are the same: it is held there from either.</summary>
    private Quaternion Facing(SceneObject goal) =>
        Vector3.Dot(eyes - goal.Position, goal.Forward) > 0 ? goal.Rotation * Angles.FromEuler(0, 180, 0) : goal.Rotation;

    /// <summary>The place beside which a mirror is put down: the empty one, unless the player himself stands in it, or its home.</summary>
    internal SceneObject? PlaceBeside(BlocScript mirror)
    {
        return IsBeside(mirror.home) ? mirror.home : IsBeside(mirror.emptyPlace) && FlatDistance(eyes, mirror.emptyPlace!.Position) > InTheWay ? mirror.emptyPlace : null;

        bool IsBeside(SceneObject? place) => place.Exists() && FlatDistance(mirror.Object.Position, place.Position) < Touching;
    }

    /// <summary>How a mirror stands in the empty place, its face towards whoever has held it last.</summary>
    internal static Quaternion HeldIn(SceneObject goal) => (Instance?.Facing(goal) ?? goal.Rotation) * facing;

    /// <summary>
    /// In a cinematic the view moves away, but the light that it shows must not: the mirror stays behind, in the empty place even if the
    /// player held it beside it.
    /// </summary>
    private void LeaveMirrorBehind(BlocScript mirror)
    {
        var (place, rotation) = mirror.emptyPlace.Exists() ? MoveToPlace(mirror.emptyPlace, isThere: true) : inHands;
        HeldSize = MathF.Max(HeldSize, settled);
        veil = null;
        Object.SetPose(Vector3.Lerp(eyes, place, HeldSize), rotation * facing);
    }

    private static float FlatDistance(Vector3 one, Vector3 other) => ((one - other) with { Y = 0 }).Length();
}
