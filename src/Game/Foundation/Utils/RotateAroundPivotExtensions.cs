/*
 * Rotation works on the offset from the pivot, and the pivot is added back afterwards. The Euler
 * overloads convert their angles and call the quaternion ones.
 */
namespace Velorn.Game.Foundation;

/// <summary>Turning points and objects around a point. An object keeps its own rotation.</summary>
public static class RotateAroundPivotExtensions
{
    /// <summary>
    /// A half turn about Y takes (2,0,0) around pivot (1,0,0) to (0,0,0): offset (1,0,0) becomes
    /// (-1,0,0).
    /// </summary>
    public static Vector3 RotateAroundPivot(this Vector3 point, Vector3 pivot, Quaternion rotation) =>
        Vector3.Transform(point - pivot, rotation) + pivot;

    public static Vector3 RotateAroundPivot(this Vector3 point, Vector3 pivot, Vector3 euler) =>
        point.RotateAroundPivot(pivot, Angles.FromEuler(euler));

    public static void RotateAroundPivot(this SceneObject transform, Vector3 pivot, Quaternion rotation) =>
        transform.Position = transform.Position.RotateAroundPivot(pivot, rotation);

    public static void RotateAroundPivot(this SceneObject transform, Vector3 pivot, Vector3 euler) =>
        transform.RotateAroundPivot(pivot, Angles.FromEuler(euler));
}
