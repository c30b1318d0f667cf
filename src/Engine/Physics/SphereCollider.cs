namespace Velorn.Engine.Physics;

/// <summary>A ball. Scaled unevenly, it takes the largest scale.</summary>
public sealed class SphereCollider : Collider
{
    private Vector3 centre;
    private float radius = 0.5f;

    public Vector3 Centre
    {
        get => centre;
        set => Set(ref centre, value);
    }

    public float Radius
    {
        get => radius;
        set => Set(ref radius, value);
    }
}
