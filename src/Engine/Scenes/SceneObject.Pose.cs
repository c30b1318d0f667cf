namespace Velorn.Engine.Scenes;

/// <summary>
/// Notified when a watched object may have moved, once until its pose is read again. So a watcher must read the pose
/// after each notification, and when it starts to watch. Watchers must not be added or removed meanwhile.
/// </summary>
internal interface IMoveWatcher
{
    void Moved(SceneObject moved);
}

public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;

    private bool poseIsStale = true;
    private Matrix4x4 worldMatrix;
    private Quaternion worldRotation;
    private Vector3 worldScale;

    /// <summary>Null for most objects.</summary>
    private List<IMoveWatcher>? moveWatchers;

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            PoseChanged();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = Quaternion.Normalize(value);
            PoseChanged();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            PoseChanged();
        }
    }

    /// <summary>Degrees, each read back as 0 up to 360.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.ToEuler(localRotation);
        set => LocalRotation = Angles.FromEuler(value);
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = parent == null ? value : parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            UpdatePose();
            return worldRotation;
        }
        set => LocalRotation = parent == null ? value : Quaternion.Conjugate(parent.Rotation) * value;
    }

    public Vector3 WorldAngles
    {
        get => Angles.ToEuler(Rotation);
        set => Rotation = Angles.FromEuler(value);
    }

    /// <summary>The product of all scales up to the root.</summary>
    public Vector3 WorldScale
    {
        get
        {
            UpdatePose();
            return worldScale;
        }
    }

    public Matrix4x4 WorldMatrix
    {
        get
        {
            UpdatePose();
            return worldMatrix;
        }
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, WorldMatrix);

    public Vector3 ToLocal(Vector3 worldPoint) =>
        Matrix4x4.Invert(WorldMatrix, out var inverse) ? Vector3.Transform(worldPoint, inverse) : worldPoint - Position;

    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionToLocal(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    /// <summary>Sets place and rotation in the world in one go.</summary>
    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Position = position;
    }

    public void LookAt(Vector3 worldPoint) => Rotation = Angles.Look(worldPoint - Position);

    public void Rotate(Vector3 localDegrees) => LocalRotation = localRotation * Angles.FromEuler(localDegrees);

    internal void Watch(IMoveWatcher watcher) => (moveWatchers ??= []).Add(watcher);

    internal void Unwatch(IMoveWatcher watcher) => moveWatchers?.Remove(watcher);

    private void PoseChanged()
    {
        // A stale pose makes all poses below stale; reading one updates everything above it.
        if (poseIsStale)
            return;
        poseIsStale = true;
        if (moveWatchers != null)
        {
            foreach (var watcher in moveWatchers)
                watcher.Moved(this);
        }
        foreach (var child in children)
            child.PoseChanged();
    }

    private void UpdatePose()
    {
        if (!poseIsStale)
            return;
        var local = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        local.Translation = localPosition;
        if (parent == null)
        {
            worldMatrix = local;
            worldRotation = localRotation;
            worldScale = localScale;
        }
        else
        {
            worldMatrix = local * parent.WorldMatrix;
            worldRotation = Quaternion.Normalize(parent.worldRotation * localRotation);
            worldScale = localScale * parent.worldScale;
        }
        poseIsStale = false;
    }
}
