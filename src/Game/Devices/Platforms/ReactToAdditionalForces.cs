namespace Velorn.Game.Devices;

/// <summary>Makes a loose thing move on belts and float in water. Buoyancy is computed at a few points of its body.</summary>
public sealed partial class ReactToAdditionalForces : Component
{
    public RigidBody? rb;
    public Collider? collider;
    public bool reactToWater;
    public bool currentlyInsideWater;

    /// <summary>In kilogrammes a cubic metre. With the mass this gives the volume.</summary>
    public float density = 500;

    /// <summary>Sample points along each side of its box.</summary>
    public int slicesPerAxis = 2;

    /// <summary>More points than this are merged.</summary>
    public int voxelsLimit = 16;
    public float DAMPFER = 0.1f;
    public float WATER_DENSITY = 1000;
    public float waterLevel = 153.8501f;

    private float voxelHalfHeight;

    /// <summary>The buoyancy of each point when fully under water.</summary>
    private Vector3 localArchimedesForce;
    private Vector3[] voxels = [];

    protected override void OnEnable()
    {
        rb ??= Get<RigidBody>();
        collider ??= Get<Collider>();
        if (reactToWater && rb != null && collider != null)
            Measure(rb, collider);
    }

    protected override void OnDisable()
    {
        if (reactToWater)
            currentlyInsideWater = false;
    }

    public void OnWaterEnter() => currentlyInsideWater = true;

    public void OnWaterExit() => currentlyInsideWater = false;

    public float GetWaterLevel(float x, float z) => waterLevel;

    /// <summary>Adds a velocity in metres a second for one physics step.</summary>
    public void AddExternalForce(Vector3 _externalForce) => rb?.MoveTo(Object.Position + _externalForce * Clock.FixedStep);

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Name == "DeepWaterEnterTrigger")
            OnWaterEnter();
    }

    protected override void OnTriggerStay(Collider other) => OnTriggerEnter(other);

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Name == "DeepWaterExitTrigger")
            OnWaterExit();
    }

    protected override void OnFixedStep()
    {
        if (!reactToWater || !currentlyInsideWater || rb is not { IsKinematic: false })
            return;
        foreach (var voxel in voxels)
        {
            var point = Object.ToWorld(voxel);
            var water = GetWaterLevel(point.X, point.Z);
            if (water <= point.Y - voxelHalfHeight)
                continue;
            var under = Math.Clamp((water - point.Y) / (2 * voxelHalfHeight) + 0.5f, 0, 1);
            var drag = rb.VelocityAt(point) * DAMPFER * rb.Mass;
            rb.AddForceAt(MathF.Sqrt(under) * localArchimedesForce - drag, point);
        }
    }

    /// <summary>Measured without rotation, as the points rotate with the body.</summary>
    private void Measure(RigidBody body, Collider shape)
    {
        var (position, rotation) = (Object.Position, Object.Rotation);
        Object.SetPose(Vector3.Zero, Quaternion.Identity);
        var bounds = shape.Bounds;
        var size = bounds.Max - bounds.Min;
        voxelHalfHeight = MathF.Min(size.X, MathF.Min(size.Y, size.Z)) / (2 * slicesPerAxis);
        body.CentreOfMass = Object.ToLocal((bounds.Min + bounds.Max) / 2);
        var points = new List<Vector3>();
        for (var x = 0; x < slicesPerAxis; x++)
            for (var y = 0; y < slicesPerAxis; y++)
                for (var z = 0; z < slicesPerAxis; z++)
                    points.Add(Object.ToLocal(bounds.Min + size * (new Vector3(x, y, z) + new Vector3(0.5f)) / slicesPerAxis));
        Object.SetPose(position, rotation);
        Thin(points);
        voxels = [.. points];
        localArchimedesForce = new Vector3(0, body.Mass / density * WATER_DENSITY * MathF.Abs(World.Physics.Gravity.Y) / voxels.Length, 0);
    }

    /// <summary>Merges the two nearest points until there are few enough.</summary>
    private void Thin(List<Vector3> points)
    {
        while (voxelsLimit > 1 && points.Count > Math.Max(2, voxelsLimit))
        {
            var (first, second, nearest) = (0, 1, float.MaxValue);
            for (var i = 0; i < points.Count; i++)
            {
                for (var j = i + 1; j < points.Count; j++)
                {
                    var distance = Vector3.DistanceSquared(points[i], points[j]);
                    if (distance < nearest)
                        (first, second, nearest) = (i, j, distance);
                }
            }
            var middle = (points[first] + points[second]) / 2;
            points.RemoveAt(second);
            points.RemoveAt(first);
            points.Add(middle);
        }
    }
}
