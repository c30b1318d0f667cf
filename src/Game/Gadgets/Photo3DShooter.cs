using System.Globalization;

namespace Velorn.Game.Gadgets;

/// <summary>
/// A developer's tool on a spare camera: left Alt and J take a picture and another one of how far away everything in it is, for
/// photos that can be looked at in 3D. Both go into the user's pictures, and never over older ones.
/// </summary>
public sealed class Photo3DShooter : Component
{
    private const string FileName = "Velorn_Tide_3D_{0}.png";

    private static readonly Saved<int> counter = Saved.Count("PhotoID", 1);

    /// <summary>The number of the next pair.</summary>
    public static int photoID = 1;

    /// <summary>What is that many metres away is half as bright as what is near.</summary>
    public float DepthMultiplier = 5;

    public int PhotoWidth = 1920;
    public int PhotoHeight = 1080;

    /// <summary>The folder among the user's pictures.</summary>
    public string ProgramTag = "EngineApp";

    /// <summary>Lends its place and its view; otherwise the tool's own camera is used where it stands.</summary>
    public Camera? ReferenceCamera;

    private Camera m_camera = null!;
    private RenderTexture? m_renderTexture;
    private bool isTaking;

    /// <summary>Where the user keeps pictures.</summary>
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

    /// <summary>Pages lie before the cameras, so nothing of them gets into the picture.</summary>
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
            counter.Value = photoID = written + 1;
            InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.WallpaperSavedToGallery, InGameUIManager.NotificationColor.Blue, 0, 3, true);
        }, error =>
        {
            isTaking = false;
            Log.Error($"The picture cannot be saved in {folder}: {error.Message}");
        });
    }

    /// <returns>The pair's number: the first one from the given one on that is free.</returns>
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

    /// <summary>White is near and black is far.</summary>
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
