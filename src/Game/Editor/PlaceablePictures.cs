/*
 * Takes one picture of each kind with a camera of its own and hands it to Taken. TakeAll builds a
 * preview, waits a frame, asks for the picture and waits until it has arrived before it destroys
 * the preview. The pictures share one canvas and one place, so they must not overlap in time.
 */
namespace Velorn.Game.Editor;

/// <summary>Renders the palette's pictures once, high above the level, one after the other.</summary>
public sealed class PlaceablePictures : Component
{
    private const int Side = 224;
    private const float Height = 700;

    /// <summary>
    /// From the thing towards the camera.
    /// </summary>
    private static readonly Vector3 view = Vector3.Normalize(new Vector3(-0.75f, 0.5f, -0.85f));

    private readonly RenderTexture canvas = new(Side, Side);
    private Placeable[] kinds = [];
    private Camera eye = null!;

    /// <summary>Called with each finished picture.</summary>
    public Action<Placeable, Texture> Taken { get; set; } = (_, _) => { };

    public static PlaceablePictures Build(SceneObject parent, IEnumerable<Placeable> kinds) => new SceneObject("Pictures", parent).Add<PlaceablePictures>(made =>
    {
        made.eye = new SceneObject("Eye", made.Object).Add<Camera>(camera =>
            (camera.Enabled, camera.FieldOfView, camera.FarPlane, camera.Clear, camera.Background) = (false, 24, 60, CameraClear.Colour, Theme.Deep));
        made.kinds = [.. kinds];
    });

    protected override void OnStart() => StartRoutine(TakeAll());

    private IEnumerator<Wait> TakeAll()
    {
        foreach (var kind in kinds)
        {
            var shown = Show(kind);
            // A beam is there in the next frame.
            yield return Wait.NextFrame;
            var isTaken = false;
            eye.TakePicture(canvas, picture =>
            {
                isTaken = true;
                Taken(kind, picture.Colours);
            });
            // The picture may arrive in a later frame, and the thing must stand until then.
            while (!isTaken)
                yield return Wait.NextFrame;
            shown.Object.Destroy();
        }
    }

    private Placed Show(Placeable kind)
    {
        // Things for surfaces get a slanted normal that turns their front towards the camera.
        var place = new Vector3(0, Height, 0);
        var shown = kind.Make(Object, kind.Name, place, kind.Stands == null ? kind.Turned(0) : kind.On(Vector3.Normalize(new Vector3(-0.5f, 0.25f, -1))), Vector3.One, isPreview: true);
        shown.Device?.Object.Send("OnStartLevelEditorPreview");
        // There is no ground for shadows to fall on.
        foreach (var part in shown.Object.GetAllInChildren<MeshRenderer>())
            part.CastsShadows = false;
        // The distance at which a sphere around the thing just fits the view, less 4 percent. A
        // diagonal of 4 gives 2 / sin(12°) = 9.6, and so about 9.2.
        var distance = kind.Size.Length() / 2 / MathF.Sin(eye.FieldOfView / 2 * Angles.ToRadians) * 0.96f;
        eye.Object.SetPose(place + view * distance, Angles.Look(-view));
        return shown;
    }
}
