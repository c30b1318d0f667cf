/*
 * Builds a room 12 wide, 7.6 high and 20 long at the level's origin and returns the exit in the
 * middle of its north wall. Build makes the room first, because the rest is placed inside it in
 * the room's own measures: x from -6 to 6, y up from the floor, z from 0 in the south to 20 in the
 * north. The ticket window, the trolley and the picture each become a group of their own, with
 * parts placed relative to that group. What the picture shows is settled later, by the player's
 * age.
 */
namespace Velorn.Scenes.Level4;

/// <summary>The waiting room, with benches so high that the jetpack is needed.</summary>
internal static class WaitingRoom
{
    private const float Width = 12, Half = Width / 2, Height = 7.6f, Length = 20, Seat = 2.1f;

    public static Exit Build(SceneObject level)
    {
        var room = Room.Build(level, "Waiting room", default, new(Width, Height, Length), Memory.Look, Memory.WayOut(Side.North, 0));
        room.Start(new(0, 0, 1.8f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The ends swap with the side so that, with the runs on the end walls below, all the
            // panelling goes the same way round the room: clockwise, seen from above.
            Memory.Wainscot(room, side < 0 ? new(-Half, 0) : new(Half, Length), side < 0 ? new(-Half, Length) : new(Half, 0));
            Furniture.Bench(room, new(side * (Half - 0.75f), 0, 6.2f), side * -90, 6, Seat, 1.3f);
            var bench = Furniture.Bench(room, new(side * (Half - 0.75f), 0, 14.2f), side * -90, 6, Seat, 1.3f);
            // Where the recording lies.
            if (side < 0)
                Rug.Build(bench, -1.1f, Seat, new(-0.56f, 1.7f), 0.65f);
            // The panes reach from 4.1 to 6.7, clear of the ceiling at 7.6. Only the pair at z =
            // 4.4 has beams of light further down, which start from that same z.
            foreach (var z in (ReadOnlySpan<float>)[4.4f, 16])
                Rain.Window(room, new(side * (Half - 0.04f), 5.4f, z), new(0, side * 90, 0), new(2.4f, 2.6f));
        }
        // These two runs leave a gap around x = 0, 0.2 wider than half the door on each side. It
        // has to stay in line with the way out given to the room and with the exit returned at the
        // end.
        Memory.Wainscot(room, new(-Half, Length), new(-Memory.DoorWidth / 2 - 0.2f, Length));
        Memory.Wainscot(room, new(Memory.DoorWidth / 2 + 0.2f, Length), new(Half, Length));
        Memory.Wainscot(room, new(Half, 0), new(-Half, 0));
        AddTicketWindow(room);
        AddLuggage(room);
        AddPicture(room, new(Half - 0.06f, 5.2f, 10.2f));
        // A clock with the computer's time. Not above the door: the chapter's title would stand on it, and the lamp before it.
        Keypads.Clock(room, new(-Half, 5.2f, 10.2f), 90).Object.LocalScale = new(1.7f, 1.7f, 1);
        // The height follows Seat, but x and z are plain numbers: whoever moves the second bench
        // on the left has to move the recording and its rug as well.
        Recordings.Build(room, 10, new(-Half + 0.6f, Seat + 0.45f, 14.9f));

        Furniture.HangingLamp(room, new(0, 4.6f, 12.5f), Height, 3.4f, 15, 1.5f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Beam(new(side * (Half - 0.2f), 6, 4.4f), new(side * 1.5f, 0, 5), Memory.DuskLight, 5, 11, 60, 1);
        room.Dust(new(-3, 0.5f, 8), new(3, 4.5f, 17), Palette.AmberLight);
        Rain.Sound(room, new(0, 6, 9), 30, 0.9f);
        // The box spans the full width and begins 1.8 beyond the player's start, so he isn't in it
        // when the level opens.
        room.Says(new(-Half, 0, 3.6f), new(Half, 3, 4.6f), "WaitingRoom1", "WaitingRoom2");
        return Exit.Through(room, new(0, 0, Length));
    }

    /// <summary>A closed ticket window with a lamp behind it.</summary>
    private static void AddTicketWindow(SceneObject room)
    {
        var window = room.Group("Ticket window", new(-3.7f, 2.5f, Length));
        window.Detail("Glow", Shapes.Panel(1.3f, 1.1f), Palette.SoftAmber, new(0, 0, -0.02f));
        // Seven bars from -0.54 to 0.54, within the glow's half width of 0.65 and in front of it,
        // since -z points into the room.
        for (var i = -3; i <= 3; i++)
            window.Fine("Bar", Shapes.Cylinder(0.015f, 1.1f, 8), [Palette.Brass], new(i * 0.18f, 0, -0.09f));
        window.Block("Shelf", new(-0.85f, -0.66f, -0.5f), new(0.85f, -0.55f, 0), Natural.Wood, 0.02f);
        // Each post is 0.14 wide around 0.72, so its inner edge meets the glow's edge at 0.65.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            window.Detail("Post", Shapes.BevelledBox(0.14f, 1.3f, 0.12f, 0.02f), Natural.DarkWood, new(side * 0.72f, 0, -0.05f));
        window.Detail("Head", Shapes.BevelledBox(1.7f, 0.18f, 0.16f, 0.03f), Natural.DarkWood, new(0, 0.7f, -0.06f));
        window.Shine(new(0, 0, -0.8f), Palette.AmberLight, 0.8f, 3.5f, 0.4f);
    }

    /// <summary>
    /// The Half in here is the trolley's, 1.15, and hides the room's Half of 6.
    /// </summary>
    private static void AddLuggage(SceneObject room)
    {
        // Tied onto a trolley: nobody takes them for cubes.
        const float Half = 1.15f, Deep = 0.5f, Bed = 0.42f, High = 2.3f;
        var trolley = room.Group("Luggage trolley", new(4, 0, 18.6f), 8);
        trolley.Block("Bed", new(-Half, Bed - 0.1f, -Deep), new(Half, Bed, Deep), Natural.DarkWood, 0.02f);
        trolley.Detail("Rim", Shapes.BevelledBox(2 * Half + 0.06f, 0.05f, 2 * Deep + 0.06f, 0.015f), Palette.WornBrass, new(0, Bed - 0.05f, 0));
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
            {
                // The centre is as high as the radius, so the wheels stand on the floor and their
                // tops, at 0.32, just touch the underside of the bed. The hubs are 0.02 longer
                // than the wheels are thick and so stand out on both faces.
                trolley.Detail("Wheel", Shapes.Cylinder(0.16f, 0.07f, 28), Palette.Casing, new(x * (Half - 0.25f), 0.16f, z * (Deep - 0.08f)), new(90, 0, 0));
                trolley.Detail("Hub", Shapes.Cylinder(0.05f, 0.09f, 16), Palette.WornBrass, new(x * (Half - 0.25f), 0.16f, z * (Deep - 0.08f)), new(90, 0, 0));
            }
            // A hoop at each end.
            var end = x * (Half - 0.04f);
            trolley.Detail("Hoop", Forms.Tube(0.025f, new(end, Bed, 0.06f - Deep), new(end, High - 0.25f, 0.06f - Deep), new(end, High, 0.3f - Deep), new(end, High, Deep - 0.3f),
                new(end, High - 0.25f, Deep - 0.06f), new(end, Bed, Deep - 0.06f)), Palette.WornBrass);
        }
        // The two lower cases fill the bed without touching: x from -1.05 to 0.35 and from 0.42 to
        // 1.02, between hoops at -1.11 and 1.11. None may be much deeper than this one, whose
        // sides at 0.3 lie just inside the ropes at 0.335.
        AddSuitcase(trolley, new(-0.35f, Bed, 0), new(1.4f, 0.95f, 0.6f));
        AddSuitcase(trolley, new(0.72f, Bed, 0), new(0.6f, 1.35f, 0.55f));
        // This one stands on the first case: the 0.95 is that one's height, and both must change
        // together.
        AddSuitcase(trolley, new(-0.4f, Bed + 0.95f, 0), new(0.9f, 0.55f, 0.42f));
        // From hoop to hoop, over all of them.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            foreach (var up in (ReadOnlySpan<float>)[Bed + 0.5f, Bed + 1.15f])
                trolley.Detail("Rope", Shapes.Cylinder(0.018f, 2 * Half - 0.08f, 10), Palette.Bone, new(0, up, side * 0.335f), new(0, 0, 90));
    }

    /// <summary>
    /// The place is the middle of the case's underside, so a case is stacked by adding the height
    /// of the one below.
    /// </summary>
    private static void AddSuitcase(SceneObject parent, Vector3 at, Vector3 size)
    {
        const float Round = 0.05f, Thick = 0.016f;
        var trunk = parent.Group("Suitcase", at);
        trunk.Block("Case", new(-size.X / 2, 0, -size.Z / 2), new(size.X / 2, size.Y, size.Z / 2), Carriage.Paint, Round);
        // It goes round the case's soft edges with it.
        var strap = new MeshBuilder();
        // Eight pieces make a closed loop around the origin: front, back, top, bottom and four
        // slanted corners. A corner spans Round both ways, a slant of 1.41 times Round; at 1.55
        // times it overlaps its neighbours and leaves no gap. The product of the signs tilts
        // opposite corners alike and adjacent ones against each other.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            strap.Add(Shapes.Box(0.08f, size.Y - 2 * Round, Thick), new(0, 0, side * size.Z / 2));
            strap.Add(Shapes.Box(0.08f, Thick, size.Z - 2 * Round), new(0, side * size.Y / 2, 0));
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                strap.Add(Shapes.Box(0.08f, Thick, Round * 1.55f), new(0, side * (size.Y - Round) / 2, end * (size.Z - Round) / 2), Angles.FromEuler(side * end * 45, 0, 0));
        }
        var around = strap.Build("Strap");
        // Both straps share one mesh. It is centred on its origin while the case stands on its
        // own, hence the lift by half the height.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            trunk.Detail("Strap", around, Natural.DarkWood, new(side * size.X * 0.3f, size.Y / 2, 0));
        trunk.Detail("Handle", Forms.Ring(0.09f, 0.12f, 0.03f, 24), Palette.WornBrass, new(0, size.Y, 0), new(90, 0, 0));
    }

    /// <summary>
    /// A bed under a window. It is empty for adult players, with a pair of boots beside it; for all others
    /// somebody sleeps in it, and the lamp is on.
    /// </summary>
    private static void AddPicture(SceneObject room, Vector3 at)
    {
        var picture = room.Group("Picture", at, 90);
        // The frame's back lies exactly on the wall: its depth ends at 0.06, the distance the
        // picture is hung in front of it. Its face is at -0.02, just behind the paper at -0.03.
        picture.Detail("Frame", Shapes.BevelledBox(2.7f, 2, 0.08f, 0.03f), Palette.WornBrass, new(0, 0, 0.02f));
        picture.Detail("Wall", Shapes.Panel(2.4f, 1.7f), Memory.DarkPaper, new(0, 0, -0.03f));
        // From here on, depth decides what covers what: layer 0 lies at -0.034 and each further
        // one 0.002 nearer the viewer. Overlapping pieces of different paint need different
        // layers, or they would flicker.
        Flat(picture, "Window", new(0.6f, 0.6f), new(0.6f, 0.4f), violet);
        Flat(picture, "Floor", new(2.4f, 0.45f), new(0, -0.62f), brown);
        Flat(picture, "Bed", new(1.4f, 0.22f), new(-0.35f, -0.4f), Natural.Wood, 1);
        Flat(picture, "Head", new(0.1f, 0.6f), new(-1.05f, -0.3f), Natural.Wood, 1);
        Flat(picture, "Pillow", new(0.34f, 0.16f), new(-0.8f, -0.22f), Palette.Bone, 2);
        SceneObject older = picture.Group("Older"), younger = picture.Group("Younger");
        Flat(older, "Folded blanket", new(0.3f, 0.16f), new(0.15f, -0.22f), Palette.Blanket, 2);
        foreach (var x in (ReadOnlySpan<float>)[0.62f, 0.78f])
        {
            Flat(older, "Boot", new(0.09f, 0.2f), new(x, -0.52f), Palette.Vermilion, 1);
            // Shifted by half the difference in width, the sole is flush with the boot at the left
            // and sticks out at the right as a toe.
            Flat(older, "Sole", new(0.14f, 0.05f), new(x + 0.025f, -0.6f), Palette.Vermilion, 2);
        }
        Flat(younger, "Blanket", new(0.95f, 0.24f), new(-0.15f, -0.2f), Palette.Blanket, 3);
        // The discs lie flat by default and are turned to face the room. At -0.045 they are in
        // front of even layer 3, at -0.040.
        younger.Fine("Sleeper", Forms.Disc(0.11f, 0.01f, 28), [Palette.Bone], new(-0.76f, -0.1f, -0.045f), new(-90, 0, 0));
        younger.Fine("Lamp", Forms.Disc(0.1f, 0.01f, 28), [Palette.SoftAmber], new(0.75f, -0.15f, -0.045f), new(-90, 0, 0));
        // Below the age limit, which the component holds, the older group goes off and the younger
        // one comes on. Until it acts, the sleeper is what shows, since only the older group is
        // switched off below.
        picture.Add<ObjectBasedOnAge>(made => (made.disableIfLowerThan, made.enableIfLowerThan) = ([older], [younger]));
        // Shown when the player's age is known.
        older.SetActive(false);
    }

    /// <param name="layer">Higher ones cover lower ones.</param>
    private static void Flat(SceneObject picture, string name, Vector2 size, Vector2 at, Material paint, int layer = 0) =>
        picture.Fine(name, Shapes.Panel(size.X, size.Y), [paint], new(at.X, at.Y, -0.034f - 0.002f * layer));

    /// <summary>
    /// The same dusk colour as the beams from the real windows, so a change there tints this one
    /// too.
    /// </summary>
    private static readonly Material violet = Palette.Glowing("Painted window", Memory.DuskLight, 0.5f);
    private static readonly Material brown = new("Painted floor") { Colour = Palette.Hex("3A2A26"), Smoothness = 0.2f };
}
