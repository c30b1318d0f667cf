namespace Velorn.Game.Devices;

/// <summary>Puts its object to a place in its parent each time it is enabled.</summary>
public sealed class LocalPositionOnEnable : Component
{
    public Vector3 positionToSet;

    protected override void OnEnable() => Object.LocalPosition = positionToSet;
}

/// <summary>Sets its object's size once.</summary>
public sealed class ScaleAtAwake : Component
{
    public Vector3 scaleToSet;

    protected override void OnCreate() => Object.LocalScale = scaleToSet;
}

/// <summary>Sets its object's size each time it is enabled.</summary>
public sealed class ScaleOnEnable : Component
{
    public Vector3 scaleToSet;

    protected override void OnEnable() => Object.LocalScale = scaleToSet;
}

/// <summary>Leaves its parent at the start, without moving.</summary>
public sealed class DetachSceneObject : Component
{
    protected override void OnStart() => Object.SetParent(null);
}
