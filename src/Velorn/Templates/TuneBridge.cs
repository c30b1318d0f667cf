namespace Velorn.Templates;

/// <summary>
/// A bridge in three plates, of which only the middle one is in line. At the desk one sees it from outside, and three
/// buttons lift and lower the plates, each to its phrase of the tune.
/// </summary>
public static class TuneBridge
{
    private const float Depth = 4, Speed = 3.5f, Joint = 0.12f;

    /// <summary>
    /// For each button, the plates it moves. Who lifts an end takes the middle down. Whatever was pressed before: first the
    /// two ends, then the middle, and they are in line.
    /// </summary>
    private static readonly bool[][] moves = [[true, true, false], [false, true, false], [false, true, true]];

    private const int InLineAtStart = 1;

    private static readonly AudioClip tune = Load("Finale"), first = Load("Phrase1"), second = Load("Phrase2"), third = Load("Phrase3");

    /// <summary>
    /// From the middle of one edge to that of the other, at one height. The camera stands in the parent's axes and looks at
    /// the middle of the bridge. What is given last comes when all is in line.
    /// </summary>
    public static BridgeMinigameController Build(
        SceneObject parent, Vector3 from, Vector3 to, Vector3 desk, float yaw, Vector3 camera, float width = 2, params SceneObject[] comes)
    {
        var way = to - from;
        var place = new SceneObject("Tune bridge", parent) { LocalPosition = from, LocalRotation = Angles.Look(way) };
        var plates = new MovingPlatformController[moves[0].Length];
        for (var i = 0; i < plates.Length; i++)
            plates[i] = AddPlate(place, width, way.Length() / plates.Length, i);

        var view = new SceneObject("View", parent, active: false) { LocalPosition = camera, LocalRotation = Angles.Look(from + way * 0.42f + new Vector3(0, 0.6f, 0) - camera) };
        var eye = view.Add<Camera>(eye => eye.FieldOfView = 64);
        var music = new SceneObject("Music", place) { LocalPosition = new Vector3(0, 0, way.Length() / 2) }.Add<AudioSource>();
        var game = BridgeMinigamePage.Build(parent, moves);
        (game.cameraToUse, game.sourceToPlay, game.allPlatforms, game.enableOnWin) = (eye, music, plates, comes);
        (game.londonBrigeMusic, game.londonBridge1, game.londonBridge2, game.londonBridge3) = (tune, first, second, third);
        foreach (var (i, button) in new[] { game.button1, game.button2, game.button3 }.Index())
        {
            button.obj = new SceneObject($"Switch{i + 1}", place);
            button.obj.Add<InterrupteurController>(made =>
                made.objectsToActivate = [.. plates.Where((_, plate) => moves[i][plate]).Select(plate => plate.Object)]);
        }
        game.attachedSwitch = Switches.Pedestal(parent, desk, yaw, game.Object).IsEasyToMeet().Object;
        return game;
    }

    /// <summary>It runs between four columns, which reach down into the dark.</summary>
    private static MovingPlatformController AddPlate(SceneObject place, float width, float room, int number)
    {
        const float Column = 14;
        var length = room - Joint;
        var inLine = new Vector3(0, 0, (number + 0.5f) * room);
        var stowed = inLine - new Vector3(0, Depth, 0);
        var isInLine = number == InLineAtStart;
        var plate = Platforms.Shuttle(place, new Vector2(width, length), Speed, Waypoint.StopHere, isInLine ? [inLine, stowed] : [stowed, inLine]);
        plate.activated = false;
        // In line it is already on its way down again; the game looks at that.
        var next = plate.currentWaypoint!;
        (isInLine ? next : next.Get<Waypoint>()!.nextWaypoint!).Name = "2";
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (width / 2 - 0.06f);
            Walkways.Railing(plate.Object, new(x, 0, -length / 2 + 0.05f), new(x, 0, length / 2 - 0.05f)).Loosen();
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                var foot = inLine + new Vector3(side * (width / 2 + 0.16f), -Column / 2 - 0.1f, end * (length / 2 - 0.5f));
                place.Detail("Column", Shapes.BevelledBox(0.18f, Column, 0.18f, 0.02f), Palette.Casing, foot);
                place.Detail("Rail", Shapes.Box(0.03f, Column - 0.1f, 0.05f), Palette.WornBrass, foot - new Vector3(side * 0.1f, 0, 0));
            }
        }
        return plate;
    }

    private static AudioClip Load(string name) => AudioClip.Load($"Sounds/Tune/{name}.ogg");
}
