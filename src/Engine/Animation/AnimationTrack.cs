namespace Velorn.Engine.Animation;

/// <summary>One thing that a clip changes, and up to four curves that say how.</summary>
[Shared]
internal sealed class AnimationTrack(TrackTarget target, Curve[] curves)
{
    public TrackTarget Target => target;

    public Vector4 At(float time)
    {
        var value = Vector4.Zero;
        for (var i = 0; i < curves.Length; i++)
            value[i] = curves[i].At(time);
        return target.FromCurves(value);
    }
}

/// <summary>
/// What a track changes, found anew below each object that plays it. Two equal targets are one and the same
/// thing of that object.
/// </summary>
[Shared]
internal abstract record TrackTarget(string Path)
{
    /// <summary>Every kind of value travels as four numbers.</summary>
    public virtual Vector4 FromCurves(Vector4 value) => value;

    public virtual Vector4 Blend(Vector4 from, Vector4 to, float fraction) => Vector4.Lerp(from, to, fraction);

    /// <summary>The object or component that holds the value, or null while there is none.</summary>
    public virtual object? Find(SceneObject root) => Path.Length == 0 ? root : root.FindChild(Path);

    public abstract Vector4 Read(object holder);

    public abstract void Write(object holder, Vector4 value);
}

internal sealed record PositionTarget(string Path) : TrackTarget(Path)
{
    public override Vector4 Read(object holder) => new(((SceneObject)holder).LocalPosition, 0);

    public override void Write(object holder, Vector4 value) =>
        ((SceneObject)holder).LocalPosition = value.AsVector3();
}

internal sealed record ScaleTarget(string Path) : TrackTarget(Path)
{
    public override Vector4 Read(object holder) => new(((SceneObject)holder).LocalScale, 0);

    public override void Write(object holder, Vector4 value) => ((SceneObject)holder).LocalScale = value.AsVector3();
}

/// <summary>Curves hold Euler angles, values are quaternions.</summary>
internal sealed record RotationTarget(string Path) : TrackTarget(Path)
{
    public override Vector4 FromCurves(Vector4 value) => Angles.FromEuler(value.AsVector3()).AsVector4();

    public override Vector4 Blend(Vector4 from, Vector4 to, float fraction) =>
        Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), fraction).AsVector4();

    public override Vector4 Read(object holder) => ((SceneObject)holder).LocalRotation.AsVector4();

    public override void Write(object holder, Vector4 value) =>
        ((SceneObject)holder).LocalRotation = value.AsQuaternion();
}

internal sealed record ActivityTarget(string Path) : TrackTarget(Path)
{
    public override Vector4 Blend(Vector4 from, Vector4 to, float fraction) => to;

    public override Vector4 Read(object holder) => new(((SceneObject)holder).Active ? 1 : 0, 0, 0, 0);

    public override void Write(object holder, Vector4 value) => ((SceneObject)holder).SetActive(value.X > 0.5f);
}

internal sealed record PropertyTarget(string Path, PropertyAccess Property) : TrackTarget(Path)
{
    public override object? Find(SceneObject root) =>
        (base.Find(root) as SceneObject)?.Components.FirstOrDefault(Property.Owner.IsInstanceOfType);

    public override Vector4 Read(object holder) => Property.Read(holder);

    public override void Write(object holder, Vector4 value) => Property.Write(holder, value);
}
