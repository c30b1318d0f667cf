namespace Velorn.Game.Devices;

/// <summary>Rotates at a constant speed.</summary>
public sealed class Rotate : Component
{
    private Vector3 angle;

    public SceneObject? objectToRotate;

    /// <summary>Around the world's axes instead of the parent's.</summary>
    public bool world = true;

    /// <summary>Degrees a second.</summary>
    public Vector3 speed = new(0, 100, 0);

    protected override void OnStart()
    {
        objectToRotate ??= Object;
        angle = world ? objectToRotate.WorldAngles : objectToRotate.LocalAngles;
    }

    protected override void OnFrame()
    {
        if (!objectToRotate.Exists())
            return;
        angle += speed * Time.Delta;
        if (world)
            objectToRotate.WorldAngles = angle;
        else
            objectToRotate.LocalAngles = angle;
    }
}
