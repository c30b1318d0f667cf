namespace Velorn.Scenes.Level3;

/// <summary>
/// Two telescopes that point at each other, one on the high roof and one on the house without a door. Whoever looks through
/// sees somebody at the other one, who looks back and waves. Without it nobody is there.
/// </summary>
internal static class Telescopes
{
    private const float High = 1.5f, Eyepiece = -0.42f;

    private static readonly Vector3 onHighRoof = new(24.2f, 7, 77.1f), onHouse = new(27.5f, 8, 223);

    private static readonly Mesh tube = Forms.Turned("Telescope", 16, new(0.001f, 0.62f), new(0.055f, 0.62f), new(0.055f, 0.2f), new(0.042f, 0.19f), new(0.042f, -0.2f), new(0.03f, -0.21f),
        new(0.03f, Eyepiece), new(0.001f, Eyepiece));

    public static void Build(SceneObject level)
    {
        Build(level, onHighRoof, onHouse, "Telescope1", hasWings: true);
        Build(level, onHouse, onHighRoof, "Telescope2", hasWings: false);
    }

    /// <param name="other">Where the other one stands.</param>
    private static void Build(SceneObject level, Vector3 at, Vector3 other, string line, bool hasWings)
    {
        var (place, glass, pitch) = Stand(level, at, other);
        place.Barrier("Stop", new(-0.15f, 0, -0.15f), new(0.15f, High, 0.15f));
        place.IsSeenWithin(45);

        var (there, _, _) = Stand(level, other, at);
        there.Name = "Somebody at the other telescope";
        var somebody = Somebody.Build(there, new(0, 0, Eyepiece - 0.42f), hasWings);
        there.SetActive(false);

        var view = TelescopePage.Build(place);
        // At the front end, or the tube would be in the picture.
        var eye = place.Group("Eye", new(0, High, 0.7f));
        eye.LocalAngles = new(-pitch, 0, 0);
        view.eye = eye.Add<Camera>(eye => (eye.FieldOfView, eye.NearPlane, eye.FarPlane) = (2.6f, 1, Sky.FarPlane));
        eye.SetActive(false);
        (view.there, view.sight) = (there, somebody);
        var words = place.Group("Says " + line).Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = ([line], true));
        view.onNoticed.Add(words, nameof(DialogController.Activate));

        var hand = glass.Group("Eyepiece", new(0, Eyepiece, 0));
        var ring = new SceneObject("ButtonMesh", hand);
        ring.Add<MeshRenderer>(cup => (cup.Mesh, cup.Material) = (Forms.Ring(0.02f, 0.045f, 0.05f, 20), Palette.Casing));
        foreach (var (name, glow) in (ReadOnlySpan<(string, Material)>)[("CyanPlaneButton", Palette.Cyan), ("GreenPlaneButton", Palette.Green)])
            ring.Moving(name, Forms.Ring(0.044f, 0.048f, 0.012f, 20), glow, new(0, 0.03f, 0));
        var look = Switches.Make(hand, new(0, 0.4f, 0), new(0.3f, 1, 0.3f), [view.Object]).NeedsNoExactAim();
        (look.prompt, look.ignoreLaser) = ("LookThrough", true);
        view.attachedSwitch = look.Object;
    }

    /// <summary>A telescope on three legs.</summary>
    /// <param name="target">Where it points, in the level's axes like its own place.</param>
    private static (SceneObject Stand, SceneObject Tube, float Pitch) Stand(SceneObject level, Vector3 at, Vector3 target)
    {
        var way = target - at;
        var stand = level.Group("Telescope", at, MathF.Atan2(way.X, way.Z) / Angles.ToRadians);
        var legs = new MeshBuilder();
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3);
            legs.Add(Forms.Tube(0.018f, new(0, High - 0.05f, 0), new(sin * 0.46f, 0, cos * 0.46f)), default);
        }
        stand.Fine("Legs", legs.Build("Legs", isMeasured: false), [Natural.Wood]).CastsShadow();
        var pitch = MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()) / Angles.ToRadians;
        var glass = stand.Fine("Tube", tube, [Palette.Brass], new(0, High, 0), new(90 - pitch, 0, 0)).CastsShadow();
        return (stand, glass, pitch);
    }
}
