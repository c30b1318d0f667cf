namespace Velorn.Scenes.Level3;

/// <summary>
/// The last picture of the chapter. What drove the sky has stopped: the sun goes out, the clouds are gone, and in the dark one
/// sees the way one came, a light for each room, and what they all stand above.
/// </summary>
internal sealed class Blackout : Component
{
    /// <summary>Seconds: until it begins, for the sun to go, for a look around, and for her line.</summary>
    private const float Begins = 0.9f, Fades = 2.2f, Looks = 2.4f, Line = 3.4f;

    private static readonly Colour night = Palette.Hex("0B1318"), faint = Palette.Hex("1C272E");

    private Light sun = null!;
    private float full;

    public PaintedSky painted = null!;
    public ClipPlayer way = null!;
    public DialogController words = null!;

    /// <summary>What goes with the sun, and what is seen only without it.</summary>
    public SceneObject[] day = [], dark = [];

    public static Blackout Build(SceneObject level, Dynamos hall, SceneObject lamp)
    {
        var sight = level.Group("Night");
        BuildLanterns(sight, hall.Room.Position.Z);
        // Wide enough to be seen from the hall, deep enough to have been hidden under the clouds.
        var star = Lodestar.Build(sight, new(-34, -42, hall.Room.Position.Z - 330));
        star.LocalScale = new(4.4f);
        sight.SetActive(false);
        var night = hall.Room.Add<Blackout>(made =>
        {
            (made.painted, made.way, made.dark) = (hall.Sky, Station.BuildHatch(hall.Room), [sight]);
            made.words = hall.Room.Group("Last words").Add<DialogController>(said => said.dialogToActivate = ["LastPicture1"]);
            made.day = [lamp, level.FindChild("Sea of cloud")!];
        });
        hall.Third.m_onExplode.Add(night, nameof(Begin));
        hall.Room.LeftBehind().Add(hall.Third, nameof(GeneratorController.ExplodeInstant)).Add(night, nameof(BeginInstant));
        hall.Room.CheckpointOnce(hall.Third.m_onExplode, "Dynamos4", new(-Dynamos.Half, PaintedSky.Ground, -Dynamos.Porch), new(Dynamos.Half, Dynamos.High, Dynamos.Long + 17), 180);
        Station.Build(hall.Room);
        return night;
    }

    public void Begin() => StartRoutine(Darken());

    /// <summary>As it is for who comes back later.</summary>
    public void BeginInstant()
    {
        Find();
        Show(0);
        GoOut();
        OpenWay();
    }

    private IEnumerator<Wait> Darken()
    {
        Find();
        yield return Wait.Seconds(Begins);
        for (var passed = 0f; passed < Fades; passed += Time.Delta)
        {
            Show(1 - passed / Fades);
            yield return Wait.NextFrame;
        }
        Show(0);
        GoOut();
        yield return Wait.Seconds(Looks);
        words.Activate();
        yield return Wait.Seconds(Line);
        OpenWay();
    }

    private void Find()
    {
        sun = World.All<Light>().First(light => light.Kind == LightKind.Directional);
        full = sun.Intensity;
    }

    private void Show(float light)
    {
        var air = World.Stage.Surroundings;
        sun.Intensity = full * light;
        painted.Darken(light);
        if (light > 0)
            return;
        (air.Ambient, air.FogColour) = (faint, night);
    }

    private void GoOut()
    {
        World.All<LevelManager>().Single().SetBlackSkybox();
        foreach (var one in day)
            one.SetActive(false);
        foreach (var one in dark)
            one.SetActive(true);
    }

    private void OpenWay()
    {
        way.Play("Open");
        way.Object.Get<AudioSource>()!.Play();
    }

    /// <summary>One for each room that he crossed. The farther, the higher: from the hall they make a line into the dark.</summary>
    private static void BuildLanterns(SceneObject sight, float from)
    {
        foreach (var room in sight.World.FindAny(Checkpoints.Root)!.Children)
        {
            var away = from - room.Position.Z;
            if (away < 20)
                continue;
            var lantern = sight.Group("Lantern", new(room.Position.X + (room.SiblingIndex % 2 == 0 ? -5 : 5), room.Position.Y + 7 + away * 0.03f, room.Position.Z));
            lantern.Fine("Paper", Shapes.Sphere(0.45f, 16), [Palette.Amber]);
            lantern.Add<LensFlare>(flare => (flare.Colour, flare.Brightness) = (Palette.AmberLight, 0.35f));
            lantern.Shine(default, Palette.AmberLight, 3, 18, 0.4f).IsFixed = false;
        }
    }
}
