namespace Velorn.Templates;

/// <summary>
/// The tune bridge. Its plates hang over the gap and display the last notes that were played:
/// higher notes raise the plates. A line of light beside them shows the tune, with a level part for each
/// plate. When all plates match the line, they are lowered to form a bridge.
/// </summary>
public static class TuneBridge
{
    /// <summary>The line's distance from the plates, and half the length of its level parts, as a part of a plate's room.</summary>
    private const float Beside = 0.1f, Level = 0.4f;

    private const float Joint = 0.12f, Thick = 0.22f, Speed = 3.6f, Rods = 14;

    /// <summary>The height of the lowest plate, out of reach for jumping, and the difference for each further note.</summary>
    private const float Lowest = 2.5f, Step = 0.5f;

    /// <summary>The notes from low to high, and the tune, which is repeated for the length of the bridge.</summary>
    private const string Scale = "DEFGA", Tune = "DFAGEDFAGE";

    /// <summary>The buttons' phrases. In this order they do not form the tune.</summary>
    private static readonly string[] phrases = ["AG", "DF", "E"];

    private static readonly AudioClip tune = Load("Finale");
    private static readonly AudioClip[] sounds = [Load("Phrase2"), Load("Phrase1"), Load("Phrase3")];

    private static readonly Material[] keyLook = [Palette.WornBrass, Palette.Amber];

    /// <summary>
    /// Between the middles of two edges at the same height. During the game, the bridge is seen from its
    /// right side: nothing may block the view within the given distance, and what is farther away is hidden.
    /// The last parameter is activated when the tune is right.
    /// </summary>
    public static (BridgeMinigameController Game, WrittenTune Plates) Build(
        SceneObject parent, Vector3 from, Vector3 to, Vector3 desk, float yaw, float free, float width = 2, params SceneObject[] comes)
    {
        var way = to - from;
        var room = way.Length() / Tune.Length;
        var place = new SceneObject("Tune bridge", parent) { LocalPosition = from, LocalRotation = Angles.Look(way) };
        var mesh = Shapes.BevelledBox(width, Thick, room - Joint, 0.03f);
        Mesh[] keys = [Key(width, room - Joint, end: -1), .. Enumerable.Repeat(Key(width, room - Joint), Tune.Length - 2), Key(width, room - Joint, end: 1)];
        var arrived = Shapes.Box(width + 0.08f, 0.14f, room - Joint - 0.1f);
        var right = Shapes.Box(0.1f, 0.12f, 2 * Level * room);
        var line = place.Group("Shown tune");
        var plates = Enumerable.Range(0, Tune.Length).Select(i => AddPlate(place, mesh, keys[i], new(width, room - Joint), (i + 0.5f) * room, Tune[i])).ToArray();
        var written = place.Add<WrittenTune>(made =>
        {
            (made.notes, made.tune, made.plates) = (Scale, Tune, plates);
            made.rightMarks = [.. Tune.Select((note, i) => line.Moving("Right", right, Palette.Green, new(width / 2 + Beside, Height(note) - Thick / 2, (i + 0.5f) * room)))];
            made.newMarks = [.. plates.Select(plate => plate.Object.Moving("Arrived", arrived, Palette.CoolLamp, new(0, -Thick / 2, 0)))];
            foreach (var mark in made.rightMarks.Concat(made.newMarks))
            {
                mark.Get<MeshRenderer>()!.CastsShadows = false;
                mark.SetActive(false);
            }
        });
        // From the entrance it would look like a flash that hangs in the air: the desk shows what it means.
        var drawn = AddLine(line, width / 2 + Beside, room);
        drawn.SetActive(false);
        written.onLowered.Add(LayDown(line), nameof(ClipPlayer.Play)).Add(drawn, nameof(SceneObject.SetActive), true);

        // From far away, so that plates don't hide each other.
        var far = way.Length();
        var view = new SceneObject("View", place, active: false) { LocalPosition = new(far, Lowest + 2.6f, far / 2), LocalAngles = new(0, -90, 0) };
        var eye = view.Add<Camera>(eye => (eye.FieldOfView, eye.NearPlane) = (40, far - free));
        var music = new SceneObject("Music", place) { LocalPosition = new Vector3(0, 0, way.Length() / 2) }.Add<AudioSource>();
        var game = BridgeMinigamePage.Build(parent, [.. phrases.Select(phrase => phrase.Length)]);
        (game.cameraToUse, game.sourceToPlay, game.allPlatforms, game.enableOnWin) = (eye, music, plates, comes);
        (game.londonBrigeMusic, game.londonBridge1, game.londonBridge2, game.londonBridge3) = (tune, sounds[0], sounds[1], sounds[2]);
        // The next phrase may follow in time: both notes of the last one have sounded.
        game.deactivateButtonFor = 0.8f;
        game.OnStarted = [new Messenger { target = drawn, forceActive = true }];
        game.OnWin = [new Messenger { target = place, methodName = nameof(WrittenTune.Lower) }];
        foreach (var (i, button) in new[] { game.button1, game.button2, game.button3 }.Index())
        {
            button.obj = new SceneObject($"Switch{i + 1}", place);
            var pressed = button.obj.Add<InterrupteurController>();
            foreach (var change in (ReadOnlySpan<EventList>)[pressed.m_onActivate, pressed.m_onDeactivate])
                change.Add(written, nameof(WrittenTune.Write), phrases[i]);
        }
        game.attachedSwitch = Switches.Pedestal(parent, desk, yaw, game.Object).NeedsNoExactAim().Object;
        return (game, written);
    }

    private static float Height(char note) => Lowest + Scale.IndexOf(note) * Step;

    private static MovingPlatformController AddPlate(SceneObject place, Mesh mesh, Mesh key, Vector2 size, float along, char wanted)
    {
        var path = place.Group("Path");
        foreach (var note in Scale)
            Node(note == wanted ? BridgeMinigameController.RightPlace : note.ToString(), Height(note));
        var rest = Node("Rest", Lowest + Scale.Length * Step);
        Node("Down", 0);

        var plate = place.Group("Plate", new(0, rest.LocalPosition.Y, along));
        plate.Tag = "MovingPlatform";
        plate.Moving("Look", mesh, Palette.Deck, new(0, -Thick / 2, 0));
        // Apart from it: the light up there is not that on the plate.
        plate.Fine("Key", key, keyLook);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            plate.Barrier("Rail", new(side * size.X / 2 - 0.05f, 0, -size.Y / 2 - Joint / 2), new(side * size.X / 2 + 0.05f, Walkways.RailHeight + 0.25f, size.Y / 2 + Joint / 2))
                .Layer = GameLayers.PlayerCollisionOnly;
        }
        var body = plate.Add<BoxCollider>(box => (box.Centre, box.Size) = (new Vector3(0, -Thick / 2, 0), new Vector3(size.X, Thick, size.Y + Joint / 2)));
        return plate.Add<MovingPlatformController>(made =>
            (made.movingSpeed, made.activated, made.platformCollider, made.currentWaypoint) = (Speed, false, body, rest));

        SceneObject Node(string name, float height)
        {
            var node = path.Group(name, new(0, height, along));
            node.Add<Waypoint>(stop => stop.waitHere = Waypoint.StopHere);
            return node;
        }
    }

    /// <summary>A plate's rails and glowing edges, and the rods it hangs from: a key of the music box.</summary>
    /// <param name="end">The side on which the bridge ends, -1 or 1. There the rails have a post.</param>
    private static Mesh Key(float width, float length, int end = 0)
    {
        const float Post = 0.05f;
        var from = end < 0 ? Post - length / 2 : -(length + Joint) / 2;
        var to = end > 0 ? length / 2 - Post : (length + Joint) / 2;
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (width / 2 - 0.04f);
            build.Add(Shapes.Cylinder(0.022f, Rods, 8), new(x, Rods / 2, 0));
            // Over the joint, too: once the bridge is down, they run through from bank to bank.
            foreach (var height in (ReadOnlySpan<float>)[0.5f, Walkways.RailHeight])
                build.Box(new(x, height, (from + to) / 2), new(0.04f, 0.04f, to - from));
            if (end != 0)
                build.Box(new(x, Walkways.RailHeight / 2 + 0.01f, end < 0 ? from : to), new(Post, Walkways.RailHeight + 0.03f, Post));
            build.Add(Shapes.BevelledBox(0.09f, 0.3f, 0.09f, 0.015f), new(x, 0.1f, 0));
        }
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Box(new(side * (width / 2 + 0.003f), -Thick / 2, 0), new(0.02f, 0.035f, length - 0.1f));
        return build.Build("Key", isMeasured: false);
    }

    /// <summary>Once the bridge is there, the line lies straight along its edge, out of the way.</summary>
    private static ClipPlayer LayDown(SceneObject line) => line.Add<ClipPlayer>().Add(new AnimationClip("Lie down")
        .Scale("", AnimationClip.Curves(Curve.Eased, (0, Vector3.One), (1.6f, new(1, 0.01f, 1))))
        .Move("", AnimationClip.Curves(Curve.Eased, (0, default), (1.6f, new(0, -Thick / 2, 0)))));

    /// <summary>The tune as a line: level along each plate's place, and steep between them.</summary>
    private static SceneObject AddLine(SceneObject place, float x, float room)
    {
        var points = new List<Vector3>();
        for (var i = 0; i < Tune.Length; i++)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                points.Add(new(x, Height(Tune[i]) - Thick / 2, (i + 0.5f + side * Level) * room));
        }
        points.Insert(0, points[0] with { Z = 0 });
        points.Add(points[^1] with { Z = Tune.Length * room });
        return place.Fine("Line of the tune", Forms.Tube(0.045f, [.. points]), [Palette.Amber]);
    }

    private static AudioClip Load(string name) => AudioClip.Load($"Sounds/Tune/{name}.ogg");
}
