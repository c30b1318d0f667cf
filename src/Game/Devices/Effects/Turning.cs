namespace Velorn.Game.Devices;

/// <summary>Turns its object around the object's own axes.</summary>
public abstract class Turning : Component
{
    /// <summary>Degrees a second around each axis.</summary>
    protected abstract Vector3 Speed { get; }

    protected override void OnFrame() => Object.Rotate(Speed * Time.Delta);

    protected static Vector3 Around(bool x, bool y, bool z, float speed) => new(x ? speed : 0, y ? speed : 0, z ? speed : 0);
}

public sealed class Rotation : Turning
{
    public float rotationSpeed;
    public bool x;
    public bool y;
    public bool z = true;

    /// <summary>Reserved for a gradual start; until there is one, it stands still.</summary>
    public bool smooth;

    protected override Vector3 Speed => smooth ? default : Around(x, y, z, rotationSpeed);
}

public sealed class SelectiveRotation : Turning
{
    private const float FramesPerSecond = 60;

    public bool active = true;
    public bool x;
    public bool y;
    public bool z;

    /// <summary>Degrees a sixtieth of a second, however many pictures are drawn.</summary>
    public float speed;

    protected override Vector3 Speed => active ? Around(x, y, z, speed * FramesPerSecond) : default;
}

/// <summary>A globe that turns slowly.</summary>
public sealed class Worldmap : Turning
{
    protected override Vector3 Speed => new(0, 3, 0);
}

/// <summary>The shield around a security camera.</summary>
public sealed class CameraShieldMeshController : Turning
{
    public float rotationSpeed = 1;

    protected override Vector3 Speed => new(0, rotationSpeed, 0);
}
