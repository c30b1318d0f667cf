/*
 * Fills a bay with two shelves of seven toys, each showing one small behaviour, and then adds
 * three larger trials: a plough, a painted board and pieces for editions. Build hands Place a row
 * of callbacks, and Place makes one toy for each and passes it in once it has its position and its
 * shapes. The back row hangs under a common group, which the pedestal is given to switch and whose
 * Active state Try reads.
 */
namespace Velorn.Scenes.Yard;

/// <summary>
/// Small components, each on a thing of its own. In front are those that move all the time. Behind them are those that do
/// something when they appear; a switch shows and hides them.
/// </summary>
internal sealed class SmallPartsBay : Bay
{
    private const float Apart = 1;

    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Shelf(bay, 3.4f);
        Shelf(bay, 5.8f);
        Place(bay, 3.4f, toy => toy.Add<Rotate>(), toy => toy.Add<Rotation>().rotationSpeed = 90,
            toy => toy.Add<SelectiveRotation>(made => (made.x, made.speed) = (true, 1)), toy => toy.Add<Worldmap>(),
            toy => Bounce(toy, 1), toy => Bounce(toy, 0.4f), toy => toy.Add<BillboardLaub>());

        var shown = bay.Group("Appearing");
        shown.Add<DeactivateOnAwake>();
        // These run after Place has set the toy's position, so the fourth reads y = 1.15 and
        // stores 1.65.
        Place(shown, 5.8f, toy => toy.Add<AppearSmoothly>(), toy => toy.Add<ScaleAtAwake>().scaleToSet = new(0.6f),
            toy => toy.Add<ScaleOnEnable>().scaleToSet = new(1, 1.6f, 1), toy => toy.Add<LocalPositionOnEnable>().positionToSet = toy.LocalPosition + new Vector3(0, 0.5f, 0),
            toy => toy.Add<DeactivateOnStart>().delay = 3, toy => toy.Add<DetachSceneObject>(), toy => toy.Add<DestroyOnStart>());
        Try(Switches.Pedestal(bay, new(3, 0, 0.7f), 180, shown), () => shown.Active);

        AddPlough(bay);
        AddPaint(bay);
        AddEditions(bay);
    }

    private static void Shelf(SceneObject bay, float z)
    {
        const float Half = 3.4f * Apart;
        // The top lies at 0.8 and the toys' middles at 1.15, which leaves them room to turn.
        bay.Block("Shelf", new(-Half, 0.7f, z - 0.25f), new(Half, 0.8f, z + 0.25f), Palette.Casing);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            bay.Block("Foot", new(side * Half, 0, z - 0.2f), new(side * (Half - 0.1f), 0.7f, z + 0.2f), Palette.Casing);
    }

    private static void Place(SceneObject parent, float z, params ReadOnlySpan<Action<SceneObject>> parts)
    {
        for (var i = 0; i < parts.Length; i++)
        {
            // Centres a row of seven: i = 0 gives x = -3, and i = 6 gives 3. An eighth toy would
            // hang at 4, beyond the shelf's end at 3.4.
            var toy = parent.Group("Toy", new((i - 3) * Apart, 1.15f, z));
            toy.Moving("Bar", Shapes.BevelledBox(0.36f, 0.12f, 0.12f, 0.03f), Palette.Bone);
            toy.Moving("End", Shapes.BevelledBox(0.1f, 0.2f, 0.16f, 0.03f), Palette.Brass, new(0.17f, 0, 0));
            toy.Moving("Front", Shapes.BevelledBox(0.06f, 0.06f, 0.1f, 0.02f), Palette.Cyan, new(0, 0, 0.08f));
            parts[i](toy);
        }
    }

    private static void Bounce(SceneObject toy, float pace)
    {
        // The clip's keys are places, not offsets, so the toy must stand in its place before this
        // is called. It rises from y = 1.15 to 1.45 and returns; equal first and last keys let the
        // loop run without a jump.
        var at = toy.LocalPosition;
        var clips = toy.Add<ClipPlayer>(made => made.PlaysOnEnable = true)
            .Add(new AnimationClip("Bounce", loops: true).Move("", (0, at), (0.5f, at + new Vector3(0, 0.3f, 0)), (1, at)));
        toy.Add<AnimationSpeed>(made => (made.anim, made.speed) = (clips, pace));
    }

    /// <summary>A body that follows a gliding lamp, and pushes a cube out of its way.</summary>
    private static void AddPlough(SceneObject bay)
    {
        const float Way = 8;
        var guide = bay.Group("Guide", new(-3, 0.3f, Way));
        guide.Moving("Glow", Shapes.Sphere(0.06f), Palette.Amber, new(0, 0.5f, 0));
        Roamers.Glides(guide, 0.6f, new(3, 0.3f, Way), new(-3, 0.3f, Way)).tolerance = 0.5f;
        // Starts where the guide does, on the same line, with the cube midway at x = 0.
        var plough = bay.Moving("Plough", Shapes.BevelledBox(0.3f, 0.5f, 0.9f, 0.03f), Palette.Casing, new(-3, 0.3f, Way));
        plough.Add<BoxCollider>(box => box.Size = new(0.3f, 0.5f, 0.9f));
        // Kinematic, so that hits do not push it off its course; FollowObject gets this same body.
        var body = plough.Add<RigidBody>(made => made.IsKinematic = true);
        plough.Add<FollowObject>(made => (made.objectToFollow, made.thisRB) = (guide, body));
        Cubes.Build(bay, new(0, 0, Way));
    }

    /// <summary>A board that is painted for strong devices, once.</summary>
    private static void AddPaint(SceneObject bay)
    {
        // Takes only the colour from Palette.Dark, so that repainting leaves that material alone.
        // Board and painter must share this one instance, or the button would change nothing on
        // the board.
        var paint = new Material("Trial paint") { Colour = Palette.Dark.Colour };
        bay.Moving("Board", Shapes.BevelledBox(1.2f, 0.8f, 0.06f), paint, new(-2.4f, 2.2f, Depth - 0.2f));
        var painter = new SceneObject("Painter", bay).Add<MaterialConfigurator>(made => made.allMaterialConfigurations =
            [new() { materialReference = paint, desktopConfig = { mainColor = Palette.AmberLight, smoothness = 0.8f, enableReflections = true } }]);
        var button = Switches.Button(bay, new(-2.4f, 1.2f, Depth - 0.15f), 180);
        button.usableOnce = true;
        button.m_onActivate.Listen(() => painter.UpdateMaterialsNow(forceDesktop: true, forceMobile: false));
    }

    /// <summary>Two things for other editions, of which only the left one is there in this one, and a lamp with a setting for each edition.</summary>
    private static void AddEditions(SceneObject bay)
    {
        const float Up = 2.2f, Wall = Depth - 0.3f;
        var here = bay.Moving("Touch edition", Shapes.BevelledBox(new Vector3(0.3f)), Palette.Green, new(0, Up, Wall));
        here.Add<PCOnlyObject>().m_onMobile = true;
        here.Add<OptionalObject>();
        var elsewhere = bay.Group("PC edition", new(0.6f, Up, Wall));
        // The component sits on the empty parent and is given the visible part, while the pieces
        // on either side carry theirs themselves.
        elsewhere.Add<OnlyForPC>().PC_ExclusiveChild = elsewhere.Moving("Part", Shapes.BevelledBox(new Vector3(0.3f)), Palette.Vermilion);
        bay.Moving("Console edition", Shapes.BevelledBox(new Vector3(0.3f)), Palette.Vermilion, new(1.2f, Up, Wall)).Add<PCOnlyObject>();
        var lamp = bay.Shine(new(0.6f, Up + 0.5f, Wall - 0.4f), Palette.AmberLight, 0.8f, 3).Object;
        lamp.Add<RealtimeLightConfig>();
        lamp.Add<PCOnlyShadows>();
        lamp.Add<SoftShadowsOnPCOnly>();
    }
}
