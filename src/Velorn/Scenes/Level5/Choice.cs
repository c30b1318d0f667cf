namespace Velorn.Scenes.Level5;

/// <summary>
/// Two doors behind the curtain. The left one is small and wooden and leads to the tree ending; the right one is
/// tall and leads to the loop ending.
/// </summary>
internal sealed class Choice
{
    public const float Length = 9;

    /// <summary>The doors' places, from the middle.</summary>
    public const float Aside = 3.6f;

    public const float LeftWidth = 1.3f, LeftHeight = 2.1f, RightWidth = 2.6f, RightHeight = 4;

    public const string CheckpointName = "Room2";

    private readonly SceneObject room;

    public Choice(SceneObject level, Vector3 at)
    {
        var look = new RoomLook { Walls = Natural.Wood, SideWalls = Natural.DarkWood, Floor = Natural.Planks, Ceiling = Natural.DarkWood, Lining = Lining.None, Open = [Side.South] };
        room = Room.Build(level, "Choice", at, new(Stage.Width, Stage.Height, Length), look,
            Way.Hole(Side.North, -Aside, 0, LeftWidth, LeftHeight), Way.Hole(Side.North, Aside, 0, RightWidth, RightHeight));
        const float Wall = Length + Templates.Wall.Thickness / 2;
        Left = WoodenDoors.Build(room, new(-Aside, 0, Wall), 0, LeftWidth, LeftHeight, Natural.DarkWood, Palette.Daylight);
        Right = WoodenDoors.Build(room, new(Aside, 0, Wall), 0, RightWidth, RightHeight, Natural.Wood, Palette.CoolLamp);
        AnswerWhileShut(Left, LeftWidth, LeftHeight);
        AnswerWhileShut(Right, RightWidth, RightHeight);
        Frame(room, -Aside, LeftWidth, LeftHeight, Natural.DarkWood);
        Frame(room, Aside, RightWidth, RightHeight, Palette.Bone);
        // One to each: the choice is free.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Detail("Line", Shapes.Box(0.09f, 0.006f, Length - 1), Palette.SoftAmber, new(side * Aside, 0.004f, Length / 2 + 0.4f));

        BuildBackstage(room);
        // Not before the curtain, where he has just heard that he has no taser any more. From the stage it is seen before the dark wall.
        Tasers.Colour(room, new(1.4f - Stage.Width / 2, 0, 3.1f), ColorPack.ColorPackType.PINK);
        Lamps.Pendant(room, new(-Aside, 4.4f, 5), Stage.Height - 4.4f, 0.5f, 1.8f, 9);
        Lamps.Strip(room, new(Aside, Stage.Height - 0.05f, 5), 2.4f, 0, 1.6f, 10);
        // Light from behind the doors, visible at their edges.
        room.Shine(new(-Aside, 0.5f, Length - 0.5f), Palette.AmberLight, 0.7f, 3.2f, 0.4f);
        room.Shine(new(Aside, 1.4f, Length - 0.7f), Palette.SkyLight, 1.8f, 6.5f, 0.8f);
        // Each door has its own line, for whoever walks towards it. From the middle one hears both.
        var small = GameProgress.HasSeenTreeEnding.Value ? "TwoDoorsKnown2" : "TwoDoors2";
        Words = [room.Says(new(0, 0, 3), new(Stage.Width / 2, 2.4f, Length - 1), "TwoDoors1"), room.Says(new(-Stage.Width / 2, 0, 3), new(0, 2.4f, Length - 1), small)];
        // Cancels the dialogs about the choice.
        room.Trigger("Chosen", "Trigger", new(-Stage.Width / 2, 0, Length + 0.6f), new(Stage.Width / 2, 2.4f, Length + 1.6f))
            .Add<TriggerScript>().onEnter.Silences("TwoDoors1", small);
        Checkpoint = room.Checkpoint(CheckpointName, new(-Stage.Width / 2, 0, 0.6f), new(Stage.Width / 2, 2.4f, 1.8f));
    }

    /// <summary>Whoever tries a shut door by hand hears what opens it.</summary>
    private static void AnswerWhileShut(PorteScript door, float width, float height)
    {
        const string Line = "DoorShut1";
        const float Hand = 1.2f, Deep = 0.1f;
        var place = door.Object.Group("Shut", new(0, Hand, 0), 180);
        var pull = Switches.Make(place, new(0, height / 2 - Hand, 0), new(width, height, Deep), []);
        (pull.prompt, pull.canBeUsed, pull.ignoreLaser, pull.ignoreColorPlane, pull.m_ignoreMaterialsSystem) = ("Open", false, true, true, true);
        (pull.m_pointLight!.Enabled, pull.m_pointLight) = (false, null);
        // At the knobs, and not over the tall door's upper edge.
        pull.promptBelow = 0.25f;
        var rattle = place.Get<AudioSource>()!;
        rattle.Clip = AudioClip.Load("Sounds/Devices/Joint.ogg");
        pull.onPressedInVain.Add(rattle, nameof(AudioSource.Play)).Listen(() =>
        {
            if (!Speech.Instance.IsSaying(Line))
                InGameUIManager.Instance.PlayDialog([Line], canRepeat: true, interrupt: true);
        });
        door.m_onOpen.Add(place, nameof(SceneObject.SetActive), false).Silences(Line);
    }

    /// <summary>A look at a door as it opens, because the player stands at the desk with his back to it: from its first move to what lies behind.</summary>
    public KineScript Opening(SceneObject shots, PorteScript door)
    {
        var isLeft = door == Left;
        var side = isLeft ? -Aside : Aside;
        var target = new Vector3(side, (isLeft ? LeftHeight : RightHeight) * 0.55f, Length);
        // Before the door in the end: from the side one would see no more than the wall behind it.
        Vector3 eye = new(side * 0.3f, 1.9f, 1), near = new(side * 0.93f, 1.6f, 3.4f);
        return shots.Shot(Shots.Path(isLeft ? "SmallDoorOpens" : "TallDoorOpens", (0, At(eye), At(target)), (2.4f, At(near), At(target)), (3.8f, At(near), At(target))))
            .At(0.5f, door.Object);

        Vector3 At(Vector3 place) => shots.ToLocal(room.ToWorld(place));
    }

    /// <summary>Backstage decorations: scenery, and ropes with weights.</summary>
    private static void BuildBackstage(SceneObject room)
    {
        const float Side = Stage.Width / 2;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (var i = 0; i < 3; i++)
            {
                var (z, low) = (1.6f + i * 0.75f, 1.9f + 0.9f * TileNoise.Hash(i, side + 5));
                room.Fine("Rope", Shapes.Cylinder(0.018f, Stage.Height - low, 8), [Natural.Velvet], new(side * (Side - 0.35f), (Stage.Height + low) / 2, z));
                room.Fine("Weight", sack, [Palette.Cloth], new(side * (Side - 0.35f), low, z));
            }
            var flat = room.Group("Scenery", new(side * (Side - 0.42f), 0, 6.3f), side * 90);
            flat.LocalAngles += new Vector3(7, 0, 0);
            flat.Block("Frame", new(-1.1f, 0, -0.04f), new(1.1f, 3.1f, 0.04f), Natural.Wood, 0.015f);
            // Flat, and well apart: from afar their sides would be dashed lines, and what lies behind would show through.
            const float Painted = -0.05f, Apart = -0.012f;
            flat.Detail("Sky", Shapes.Panel(2, 2.9f), Palette.DarkTeal, new(0, 1.55f, Painted));
            // One picture shows the lodestar, the other a hill with a tree.
            if (side > 0)
            {
                flat.Detail("Star", Forms.Spot(0.55f), Palette.SoftAmber, new(0, 1.9f, Painted + Apart));
                continue;
            }
            flat.Detail("Hill", Forms.Spot(0.95f), Palette.Moss, new(0, 0.56f, Painted + Apart)).LocalScale = new(1, 0.45f, 1);
            flat.Detail("Trunk", Shapes.Panel(0.1f, 0.7f), Natural.Bark, new(0, 1.3f, Painted + 2 * Apart));
            flat.Detail("Crown", Forms.Spot(0.42f), Natural.Grass, new(0, 1.95f, Painted + 3 * Apart));
        }
    }

    private static readonly Mesh sack = Forms.Turned("Sack", 14, new(0.001f, 0.16f), new(0.05f, 0.14f), new(0.13f, -0.05f), new(0.15f, -0.22f), new(0.1f, -0.32f), new(0.001f, -0.33f));

    public PorteScript Left { get; }

    public PorteScript Right { get; }

    /// <summary>What she says about them.</summary>
    public IReadOnlyList<DialogController> Words { get; }

    public CheckpointController Checkpoint { get; }

    private static void Frame(SceneObject room, float x, float width, float height, Material material)
    {
        const float Wide = 0.16f, Deep = 0.07f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Barrier("Post", new(x + side * width / 2, 0, Length - Deep), new(x + side * (width / 2 + Wide), height + Wide, Length));
        room.Barrier("Lintel", new(x - width / 2, height, Length - Deep), new(x + width / 2, height + Wide, Length));
        room.Detail("Frame", Moulding(width, height, Wide, Deep), material, new(x, 0, Length));
    }

    /// <summary>
    /// Up one side of a door, over it and down the other. It slopes down to the wall and into the opening: upright, its sides would
    /// face away from the room's lamps, and be black lines that break into dashes from afar.
    /// </summary>
    private static Mesh Moulding(float width, float height, float wide, float deep)
    {
        // How far from the opening, and how far from the wall.
        ReadOnlySpan<Vector2> profile = [default, new(0.7f * deep, deep), new(wide, deep), new(wide + deep, 0)];
        ReadOnlySpan<Vector3> outwards = [-Vector3.UnitX, Vector3.UnitY, Vector3.UnitX];
        var build = new MeshBuilder();
        for (var part = 0; part < outwards.Length; part++)
        {
            // All of it is cut from the middle of one board.
            var across = 0.03f;
            for (var i = 0; i + 1 < profile.Length; i++)
            {
                var (inner, outer) = (profile[i], profile[i + 1]);
                var way = Vector2.Normalize(outer - inner);
                var normal = way.X * -Vector3.UnitZ - way.Y * outwards[part];
                var next = across + Vector2.Distance(inner, outer);
                build.Quad(Corner(part, outer, next), Corner(part + 1, outer, next), Corner(part + 1, inner, across), Corner(part, inner, across));
                across = next;

                int Corner(int turn, Vector2 at, float u)
                {
                    var place = new Vector3((turn < 2 ? -1 : 1) * (width / 2 + at.X), turn is 1 or 2 ? height + at.X : 0, -at.Y);
                    return build.Vertex(place, normal, new(u, part == 1 ? place.X : place.Y));
                }
            }
        }
        return build.Build("Moulding");
    }
}
