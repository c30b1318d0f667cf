namespace Velorn.Game.Narrative;

/// <summary>Turns evenly, and nothing else turns its object.</summary>
public sealed class Rotate : Component
{
    private Vector3 angle;

    public SceneObject? objectToRotate;

    /// <summary>About the world's axes, not those of the object above.</summary>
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
