using System.Globalization;

namespace Velorn.Game.Gadgets;

/// <summary>
/// A developer's tool: left Alt and J save a picture and its depth map, for 3D photos. They go to the user's
/// pictures and never overwrite files.
/// </summary>
public sealed class Photo3DShooter : Component
{
    private const string FileName = "Velorn_Tide_3D_{0}.png";

    private static readonly Saved<int> counter = Saved.Count("PhotoID", 1);

    /// <summary>The next pair's number.</summary>
    public static int photoID => counter.Value;

    /// <summary>The distance in metres at which the depth map has half its brightness.</summary>
    public float DepthMultiplier = 5;

    public int PhotoWidth = 1920;
    public int PhotoHeight = 1080;

    /// <summary>The folder's name.</summary>
    public string ProgramTag = "EngineApp";

    /// <summary>Its pose and field of view are used. Null: those of the tool's own camera.</summary>
    public Camera? ReferenceCamera;

    private Camera m_camera = null!;
    private RenderTexture? m_renderTexture;
    private bool isTaking;

    /// <summary>The user's picture folder.</summary>
    public static string Gallery { get; set; } =
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);

    protected override void OnStart()
    {
        m_camera = Get<Camera>()!;
        m_camera.Enabled = false;
        if (ReferenceCamera is { } model)
            (m_camera.FieldOfView, m_camera.NearPlane, m_camera.FarPlane, m_camera.Mask) = (model.FieldOfView, model.NearPlane, model.FarPlane, model.Mask);
    }

    protected override void OnFrame()
    {
        if (World.Input.Keyboard.IsHeld(Key.LeftAlt) && World.Input.Keyboard.WasPressed(Key.J))
            Capture();
    }

    /// <summary>Interface pages are drawn by other cameras, so they are not in the picture.</summary>
    public void Capture()
    {
        if (isTaking)
            return;
        isTaking = true;
        if (ReferenceCamera.Exists())
            Object.SetPose(ReferenceCamera!.Object.Position, ReferenceCamera.Object.Rotation);
        m_camera.TakePicture(m_renderTexture ??= new RenderTexture(PhotoWidth, PhotoHeight), Save);
    }

    internal void Save(CameraPicture picture)
    {
        var folder = System.IO.Path.Combine(Gallery, ProgramTag);
        var number = counter.Value;
        World.Background.Run(this, () => Write(folder, number, picture), written =>
        {
            isTaking = false;
            counter.Value = written + 1;
            InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.WallpaperSavedToGallery,
                InGameUIManager.NotificationColor.Blue, 0, 3, ignoreTimeScale: true);
        }, error =>
        {
            isTaking = false;
            Log.Error($"The picture cannot be saved in {folder}: {error.Message}");
        });
    }

    /// <returns>The pair's number: the first free one from the given one on.</returns>
    private int Write(string folder, int number, CameraPicture picture)
    {
        Directory.CreateDirectory(folder);
        while (File.Exists(PathOf("")) || File.Exists(PathOf("_depth")))
            number++;
        WriteNew(PathOf(""), picture.Colours);
        WriteNew(PathOf("_depth"), Depth(picture));
        return number;

        string PathOf(string ending) => System.IO.Path.Combine(folder, string.Format(CultureInfo.InvariantCulture, FileName, number + ending));
    }

    private static void WriteNew(string path, Texture picture)
    {
        var aside = path + ".new";
        File.WriteAllBytes(aside, picture.ToPng());
        File.Move(aside, path);
    }

    /// <summary>White is near, black is far.</summary>
    private Texture Depth(CameraPicture picture)
    {
        var pixels = new byte[picture.Distances.Length * 4];
        for (var i = 0; i < picture.Distances.Length; i++)
        {
            var grey = (byte)(255 * DepthMultiplier / (DepthMultiplier + MathF.Max(0, picture.Distances[i])));
            (pixels[4 * i], pixels[4 * i + 1], pixels[4 * i + 2], pixels[4 * i + 3]) = (grey, grey, grey, 255);
        }
        return new Texture(picture.Colours.Width, picture.Colours.Height, pixels);
    }
}
