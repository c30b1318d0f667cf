/*
 * Writes one coordinate at a time, in world or local space, by copying the whole vector with that
 * coordinate changed and assigning it back. Saving and loading go through two saved points whose
 * keys derive from the object's name. Angle matching works on each axis by itself, against the
 * object's world angles.
 */
namespace Velorn.Game.Foundation;

/// <summary>Setting single coordinates, and saving an object's position.</summary>
public static class TransformExtensions
{
    public static void Save(this SceneObject transform)
    {
        PositionOf(transform).Value = transform.Position;
        AnglesOf(transform).Value = transform.WorldAngles;
    }

    /// <summary>
    /// An object with nothing saved stays as it is, because its current values are the fallback.
    /// </summary>
    public static void Load(this SceneObject transform)
    {
        transform.Position = PositionOf(transform).ValueOr(transform.Position);
        transform.WorldAngles = AnglesOf(transform).ValueOr(transform.WorldAngles);
    }

    public static void SetXPosition(this SceneObject transform, float x) =>
        transform.Position = transform.Position with { X = x };

    public static void SetYPosition(this SceneObject transform, float y) =>
        transform.Position = transform.Position with { Y = y };

    public static void SetZPosition(this SceneObject transform, float z) =>
        transform.Position = transform.Position with { Z = z };

    public static void SetLocalXPosition(this SceneObject transform, float x) =>
        transform.LocalPosition = transform.LocalPosition with { X = x };

    public static void SetLocalYPosition(this SceneObject transform, float y) =>
        transform.LocalPosition = transform.LocalPosition with { Y = y };

    public static void SetLocalZPosition(this SceneObject transform, float z) =>
        transform.LocalPosition = transform.LocalPosition with { Z = z };

    /// <summary>A direct child by its name, which may contain slashes. Deeper ones are not searched.</summary>
    public static SceneObject? FindChildEvenInactive(this SceneObject transform, string name) =>
        transform.Children.FirstOrDefault(child => child.Name == name);

    /// <summary>Adds 360 degrees to each angle that is then closer to the object's current one.</summary>
    public static Vector3 GetClosestVersion(this SceneObject transform, Vector3 input)
    {
        var current = transform.WorldAngles;
        return new Vector3(Closest(input.X, current.X), Closest(input.Y, current.Y), Closest(input.Z, current.Z));
    }

    /// <summary>
    /// The name is the only thing that tells objects apart here: two with the same name share one
    /// entry, and a renamed object no longer finds its old one.
    /// </summary>
    private static SavedPoint PositionOf(SceneObject transform) => new(transform.Name + "_SavedPosition");

    private static SavedPoint AnglesOf(SceneObject transform) => new(transform.Name + "_SavedRotation");

    /// <summary>
    /// With 10 and a current 350, 370 is 20 away and 10 is 340 away, so 370 is returned. On a tie,
    /// such as 0 against 180, the angle stays unchanged.
    /// </summary>
    private static float Closest(float angle, float current) =>
        MathF.Abs(angle + 360 - current) < MathF.Abs(angle - current) ? angle + 360 : angle;
}
