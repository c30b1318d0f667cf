namespace Velorn.Game.Player;

/// <summary>Helps a flying player over the edge of a roof that is just above his feet.</summary>
public sealed partial class Controls
{
    /// <summary>How far above his feet the edge may be, and how fast he is lifted.</summary>
    private const float EdgeHeight = 0.75f, EdgeLift = 4.5f;

    private void HelpOverEdge()
    {
        if (!jetpack.IsFlying || m_godMode || landing.IsDone || ground.IsGrounded() || ground.IsCeilingNear)
            return;
        var input = walk.Input();
        if (input.LengthSquared() < 0.25f)
            return;
        var ahead = Unit(Object.DirectionToWorld(new Vector3(input.X, 0, input.Y)) with { Y = 0 });
        var feet = character.Height / 2;
        var above = Object.Position + ahead * (character.Radius + 0.2f) + new Vector3(0, EdgeHeight - feet, 0);
        if (!World.Physics.RayCast(above, -Vector3.UnitY, EdgeHeight - 0.02f, out var edge, m_groundCheckLayerMask, hitTriggers: false)
            || edge.Normal.Y < 0.8f)
            return;
        // Only where he can stand.
        var place = edge.Point + new Vector3(0, feet + 0.05f, 0);
        if (!World.Physics.BoxOverlaps(place, new(character.Radius * 0.6f, feet - 0.05f, character.Radius * 0.6f), Quaternion.Identity, m_groundCheckLayerMask, hitTriggers: false))
            finalMovement.Y = MathF.Max(finalMovement.Y, EdgeLift);
    }
}
