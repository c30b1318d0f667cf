namespace Velorn.Engine.Rendering;

/// <summary>What a camera clears before drawing.</summary>
public enum CameraClear { Sky, Colour, Depth, Nothing }

/// <summary>A camera. It looks along its object's forward axis.</summary>
public sealed class Camera : Component, IHasFieldOfView
{
    /// <summary>Cameras draw in this order, lowest first; each one over what is there.</summary>
    public float Order { get; set; }

    /// <summary>The layers it sees.</summary>
    public int Mask { get; set; } = Layers.All;

    /// <summary>The height of the view in degrees.</summary>
    public float FieldOfView { get; set; } = 60f;

    public float NearPlane { get; set; } = 0.05f;

    public float FarPlane { get; set; } = 300f;

    public CameraClear Clear { get; set; }

    public Colour Background { get; set; } = Colour.Black;

    /// <summary>Draws there instead of on the screen.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>Width by height. It follows the screen or the target unless it is set.</summary>
    public float Aspect
    {
        get => aspect > 0 ? aspect : Size.X / Size.Y;
        set => aspect = value;
    }

    private float aspect;

    /// <summary>The renderers that it saw last.</summary>
    [NotCopied] internal readonly List<MeshRenderer> Seen = [];

    /// <summary>From world space to the camera's space, where it looks along z.</summary>
    public Matrix4x4 View => LookFrom(Object.Position, Object.Rotation);

    /// <summary>From the eye to the picture: x and y from -1 to 1, depth from -1 at the near plane to 1 at the far one.</summary>
    public Matrix4x4 Projection => ProjectionFor(Aspect);

    /// <summary>The same for a picture on a texture, whatever the camera draws on otherwise.</summary>
    internal Matrix4x4 ProjectionOn(RenderTexture texture) =>
        ProjectionFor(aspect > 0 ? aspect : texture.Width / (float)texture.Height);

    private Matrix4x4 ProjectionFor(float shape)
    {
        var height = 1f / MathF.Tan(FieldOfView * Angles.ToRadians / 2);
        return Project(height / shape, height, NearPlane, FarPlane);
    }

    private Vector2 Size => Target != null ? new Vector2(Target.Width, Target.Height) : new Vector2(World.Display.Width, World.Display.Height);

    /// <summary>Where a point appears: pixels from the bottom left, and its distance ahead (negative: behind).</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var projection = Projection;
        var reach = seen.Z == 0 ? 1e-6f : seen.Z;
        var onPicture = new Vector2(seen.X * projection.M11, seen.Y * projection.M22) / reach;
        return new Vector3((onPicture + Vector2.One) / 2 * Size, seen.Z);
    }

    /// <summary>Whether a point lies in the picture, whatever may hide it.</summary>
    /// <param name="border">How far from the picture's edges, as a part of its size.</param>
    public bool Frames(Vector3 point, float border = 0)
    {
        var seen = WorldToScreen(point);
        return seen.Z > 0 && IsWithin(seen.X / Size.X) && IsWithin(seen.Y / Size.Y);

        bool IsWithin(float part) => part > border && part < 1 - border;
    }

    /// <summary>The point that appears at these pixels at that distance ahead.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var onPicture = new Vector2(point.X, point.Y) / Size * 2 - Vector2.One;
        var projection = Projection;
        var seen = new Vector3(onPicture.X / projection.M11 * point.Z, onPicture.Y / projection.M22 * point.Z, point.Z);
        return Object.Position + Object.DirectionToWorld(seen);
    }

    /// <summary>The line of sight through a point of the screen.</summary>
    public Ray ScreenRay(Vector2 point)
    {
        var origin = Object.Position;
        return new Ray(origin, Vector3.Normalize(ScreenToWorld(new Vector3(point, 1)) - origin));
    }

    /// <summary>
    /// Renders one picture onto a texture with the next frame, even if the camera is disabled or draws
    /// elsewhere.
    /// </summary>
    /// <param name="taken">Called with the picture in memory.</param>
    public void TakePicture(RenderTexture onto, Action<CameraPicture>? taken = null) =>
        World.Stage.PictureWishes.Enqueue(new PictureWish(this, onto, taken));

    /// <summary>From the world to anything that looks along its own z: an eye, or a lamp.</summary>
    internal static Matrix4x4 LookFrom(Vector3 place, Quaternion rotation)
    {
        var turn = Quaternion.Conjugate(rotation);
        var view = Matrix4x4.CreateFromQuaternion(turn);
        view.Translation = Vector3.Transform(-place, turn);
        return view;
    }

    /// <summary>See <see cref="Projection"/>. Width and height are those on the picture of something as large as it is far away.</summary>
    internal static Matrix4x4 Project(float width, float height, float near, float far) => new(
        width, 0, 0, 0,
        0, height, 0, 0,
        0, 0, (far + near) / (far - near), 1,
        0, 0, -2 * far * near / (far - near), 0);

    protected internal override void OnEnable() => World.Stage.Cameras.Add(this);

    protected internal override void OnDisable()
    {
        World.Stage.Cameras.Remove(this);
        Seen.Clear();
    }
}
