/*
 * Renders a separate taser into the page's picture and moves it between one pose per part. Show
 * builds the stage on first use and Hide only switches it off; while it is missing, Turn and
 * OnFrame do nothing. Turn sets the target pose, and OnFrame blends towards it from the pose that
 * LetGo recorded. Drag and stick both turn the taser through TurnByHand, which sets isHeld and so
 * halts the blend until LetGo starts it again from where the taser was left.
 */
using Part = Velorn.Game.Player.TaserCustomizationManager.ColorObjectType;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// The taser beside its colour swatches, drawn by its own camera far away from the level. It turns to the selected part
/// and can be turned by hand, after which it turns back. It runs in real time, because the game may be paused.
/// </summary>
public sealed class TaserPreview : Component
{
    /// <summary>The template of the preview's taser. Without it, there is no preview.</summary>
    public const string Template = "Templates/TaserPreview";

    private const float TurnTime = 0.4f;

    private static readonly Vector2 size = new(816, 720);

    /// <summary>Far away from every level, and above its clouds.</summary>
    private static readonly Vector3 place = new(0, 3000, 0);

    private SceneObject? stage;
    private SceneObject turntable = null!;
    private GunController taser = null!;
    private SceneObject? impact;
    private TextureWidget picture = null!;
    private Part part;
    /// <summary>
    /// The blend's start and target; placeFrom and placeTo below are the same for the position.
    /// </summary>
    private Quaternion from, to;
    private Vector3 placeFrom, placeTo;
    /// <summary>
    /// Seconds since the blend began, at most TurnTime, and seconds of swaying, which go on after
    /// it.
    /// </summary>
    private float moved, swung;
    private bool isHeld, isOnStick, isNew;

    public static TaserPreview Build(SceneObject page)
    {
        var card = page.AddCard("Preview", size + new Vector2(8), new Vector2(0, -40));
        card.Object.Add<Anchors>(anchors => anchors.Right = new Anchor(1, -Theme.Margin));
        var picture = card.Object.AddWidget<TextureWidget>("Picture", size);
        picture.IsLive = true;
        picture.Object.Add<HitArea>(area => area.Size = size);
        return picture.Object.Add<TaserPreview>(made => made.picture = picture);
    }

    public void Show()
    {
        // Without the template, stage stays null and each Show looks again.
        if (stage == null && World.Templates.Has(Template))
            BuildStage();
        stage?.SetActive(true);
    }

    public void Hide()
    {
        // The end of a drag may not arrive once the page is gone. A leftover isHeld would freeze
        // the preview, since Turn lets go only for a new part or at the start of a blend.
        isHeld = isOnStick = false;
        stage?.SetActive(false);
    }

    /// <summary>
    /// The stage is no child of the page and outlives scene loads, so it must be destroyed by hand.
    /// </summary>
    protected override void OnDestroy() => stage?.Destroy();

    private void BuildStage()
    {
        stage = new SceneObject(World, "Taser preview") { Position = place };
        stage.KeepAcrossLoads();
        // Needed before the camera below, which draws into it. It has the widget's size, 816 by
        // 720.
        picture.Texture = new RenderTexture((int)size.X, (int)size.Y);
        new SceneObject("Eye", stage).Add<Camera>(eye => (eye.Target, eye.Mask, eye.Clear, eye.Background, eye.FieldOfView, eye.NearPlane, eye.FarPlane) =
            ((RenderTexture)picture.Texture, 1 << GameLayers.Taser, CameraClear.Colour, Theme.Ink, 30, 0.05f, 8));
        AddLamp(new Vector3(-0.9f, 0.9f, 0.1f), new Colour(1, 0.86f, 0.7f), 2.4f);
        AddLamp(new Vector3(1, 0.2f, 0.2f), new Colour(0.6f, 0.85f, 1), 1.4f);
        AddLamp(new Vector3(0.2f, 0.8f, 1.8f), new Colour(0.7f, 0.9f, 1), 1.6f);
        turntable = new SceneObject("Turntable", stage);
        taser = World.Templates.Create(Template, turntable).Get<GunController>()!;
        isNew = true;
        impact = taser.Object.FindChild("Impact preview");
    }

    private void AddLamp(Vector3 at, Colour colour, float intensity) => new SceneObject("Lamp", stage) { LocalPosition = at }.Add<Light>(lamp =>
        (lamp.Colour, lamp.Intensity, lamp.Range, lamp.Shadows, lamp.Mask) = (colour, intensity, 4, LightShadows.None, 1 << GameLayers.Taser));

    /// <summary>Turns to the selected part and updates its colours.</summary>
    public void Turn(Part newPart)
    {
        if (stage == null)
            return;
        // A new colour for the same part leaves the pose alone, even while it is held. A moved of
        // 0 lets the very first call through, when the part may equal the field's default.
        if (newPart != part || moved == 0)
        {
            (part, swung) = (newPart, 0);
            LetGo();
        }
        // Each pose is a rotation in degrees and a position; the last one serves the taser as a
        // whole.
        var (angles, at) = newPart switch
        {
            Part.LASER_DEFAULT => (new Vector3(-4, -50, 0), new Vector3(0.12f, -0.03f, 1.05f)),
            Part.LASER_ACTIVE => (new Vector3(-8, -34, 0), new Vector3(0.09f, -0.04f, 0.95f)),
            Part.SCREEN => (new Vector3(-10, -14, 0), new Vector3(0.05f, -0.07f, 0.48f)),
            Part.IMPACT => (new Vector3(-4, -66, 0), new Vector3(0.19f, -0.02f, 1.2f)),
            Part.HANDS => (new Vector3(-6, -108, 0), new Vector3(-0.03f, 0.09f, 0.72f)),
            _ => (new Vector3(-4, -80, 0), new Vector3(0.08f, 0.01f, 1.02f)),
        };
        (to, placeTo) = (Angles.FromEuler(angles), at);
        if (isNew)
        {
            // There is no previous pose to turn from.
            (isNew, from, placeFrom) = (false, to, placeTo);
            // Puts it in place at once, instead of a first frame at the turntable's starting pose.
            SetPose(1);
        }
        taser.RefreshTaserColorSet();
        taser.SetGunScreenText(GunController.InteractionType.Switch);
        taser.ShowGunScreen(newPart is Part.LASER_ACTIVE or Part.SCREEN, false);
        taser.SetInteractionLaser(newPart is Part.LASER_ACTIVE or Part.SCREEN, forceUpdate: true);
        // Set on every turn, so the sparks also go when another part is selected.
        impact?.SetActive(newPart == Part.IMPACT);
    }

    protected override void OnFrame()
    {
        if (stage == null)
            return;
        // Dragging with the mouse is handled separately.
        var stick = InputActionsSingleton.Instance.playerActions.Look.StickValue;
        // Remembered to notice the one frame in which the stick is released; calling LetGo in
        // every idle frame would keep moved at 0.
        var wasOnStick = isOnStick;
        isOnStick = stick.Length() > 0.1f;
        // Scaled by real time, so the speed doesn't depend on the frame rate: full tilt for 0.1
        // seconds turns it by 20 degrees.
        if (isOnStick)
            TurnByHand(stick * new Vector2(-200, 200) * Time.RealDelta);
        else if (wasOnStick)
            LetGo();
        if (isHeld)
            return;
        // Stops at TurnTime, so the share stays between 0 and 1: after 0.1 seconds it is 0.1 / 0.4
        // = 0.25.
        moved = MathF.Min(moved + Time.RealDelta, TurnTime);
        swung += Time.RealDelta;
        SetPose(Smoothing.SmoothStep(0, 1, moved / TurnTime));
    }

    private void SetPose(float done)
    {
        // Sways up to 9 degrees to either side, once in about 9 seconds (2π / 0.7).
        var swing = Angles.FromEuler(0, 9 * MathF.Sin(swung * 0.7f), 0);
        // The sway is part of the target, so it fades in with the blend and goes on once done is
        // 1.
        turntable.LocalRotation = Quaternion.Slerp(from, swing * to, done);
        turntable.LocalPosition = Vector3.Lerp(placeFrom, placeTo, done);
    }

    /// <summary>
    /// A drag of 100 to the right gives -40 degrees. No time factor is needed, since motion is
    /// already a distance.
    /// </summary>
    private void OnDrag(Vector2 motion) => TurnByHand(motion * new Vector2(-0.4f, 0.4f));

    private void OnDragEnd() => LetGo();

    /// <summary>From here it moves to the selected part.</summary>
    private void LetGo()
    {
        (isHeld, moved) = (false, 0);
        (from, placeFrom) = (turntable.LocalRotation, turntable.LocalPosition);
    }

    private void TurnByHand(Vector2 degrees)
    {
        // The sparks of an impact fly upwards.
        if (part == Part.IMPACT)
            return;
        isHeld = true;
        // Multiplied from the left, so it turns about the stage's axes and not the taser's own,
        // however it is tilted by then.
        turntable.LocalRotation = Angles.FromEuler(degrees.Y, degrees.X, 0) * turntable.LocalRotation;
    }
}
