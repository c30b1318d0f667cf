/*
 * Uses box overlaps to find a player embedded in the level, whom it kills, or one overlapped by a
 * given collider, whom it moves sideways, and adds the kinematic body. The embedded test keeps its
 * timer and last result in fields between calls, so it works only when called again and again.
 */
namespace Velorn.Game.Player;

/// <summary>Freeing the player from walls, and the body he needs for floating.</summary>
public sealed partial class Controls
{
    internal RigidBody? m_zeroGRigidBody;
    internal const float m_initialMassValue = 60;
    internal const float m_initialDragValue = 2;
    internal const float m_initialAngularDragValue = 2;
    internal const float insideGeometryCheckInterval = 0.1f;
    internal float insideGeometryCheckElapsedTime;
    internal bool previousGeometryIntersectedState;

    /// <summary>Kills a player who is stuck inside the level at two checks in a row.</summary>
    public void CheckPlayerInsideGeometry()
    {
        // Timer and last result stay as they are meanwhile, so a hit from before a pause still
        // counts at the next check.
        if (!alive || IsWatching || pause)
            return;
        insideGeometryCheckElapsedTime += Time.RealDelta;
        if (insideGeometryCheckElapsedTime < insideGeometryCheckInterval)
            return;
        insideGeometryCheckElapsedTime = 0;
        // Half extents, a little less than the capsule's height so that the floor under him is no
        // hit: a height of 2 gives a box 1.8 high, with 0.1 free at either end.
        var half = new Vector3(0.8f * character.Radius, 0.45f * character.Height, 0.8f * character.Radius);
        var inside = World.Physics.BoxOverlaps(Object.Position, half, Object.Rotation, m_groundCheckLayerMask,
            hitTriggers: false);
        if (inside)
        {
            Log.Info("!! INSIDE GEOMETRY !!");
            if (previousGeometryIntersectedState)
                KillCharacter(false);
        }
        previousGeometryIntersectedState = inside;
    }

    /// <summary>Moves the player out of something that appeared around him.</summary>
    public void ForceCollisionCheck(Collider _objectToCheck, SceneObject? _desiredPoint)
    {
        var bounds = _objectToCheck.Bounds;
        if (!World.Physics.BoxOverlaps(bounds.Centre, bounds.Extents, _objectToCheck.Object.Rotation, 1 << GameLayers.Player))
            return;
        Log.Info("Player inside desired forced collision check!");
        var place = Object.Position;
        if (_desiredPoint.Exists())
        {
            var point = _desiredPoint.Position;
            // Takes only X and Z from the point and keeps his height.
            Object.Position = new Vector3(point.X, place.Y, point.Z);
            return;
        }
        var way = _objectToCheck.ClosestPoint(place) - place;
        character.Move(new Vector3(way.X, 0, way.Z));
    }

    public void AddMissingRigidBodyForPC()
    {
        // An existing body is kept, so repeated calls add no second one.
        if (Utils.isMobilePlatform || m_zeroGRigidBody.Exists())
            return;
        m_zeroGRigidBody = Object.Add<RigidBody>(body =>
        {
            body.IsKinematic = true;
            body.Mass = m_initialMassValue;
            body.Drag = m_initialDragValue;
            body.AngularDrag = m_initialAngularDragValue;
            body.FreezesRotation = true;
        });
    }

    /// <summary>
    /// x is a distance, not a fraction: from (0, 0, 0) towards (10, 0, 0), 2 gives (2, 0, 0). Start
    /// and end must differ, or the direction is NaN.
    /// </summary>
    public static Vector3 GetPointOfVector(Vector3 start, Vector3 end, float x) =>
        start + x * Vector3.Normalize(end - start);
}
