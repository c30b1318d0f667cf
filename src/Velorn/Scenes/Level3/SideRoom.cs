namespace Velorn.Scenes.Level3;

/// <summary>The side room with the second generator, behind two curtains of periodic laser beams.</summary>
internal static class SideRoom
{
    public const float DoorWidth = 4.6f, DoorHeight = 3.4f;

    private const float Half = 4.5f, High = 4.2f, Deep = 9, Corner = 1.6f;

    /// <summary>
    /// Two curtains. Looking ahead one sees the floor from three metres on, and takes a strip for passed once it has left the view:
    /// then one stands between the two, and before the corner behind them there is room to stop and look, too.
    /// </summary>
    private const float FirstCurtain = 1.2f, SecondCurtain = 5.4f, CornerAt = 7;

    /// <param name="at">The middle of its threshold, on the outside of the hall's west wall.</param>
    public static (GeneratorController Machine, List<Laser_H_Controller> Beams, BreakableWindowController Pane, SceneObject Blind, SceneObject WayIn) Build(SceneObject hall, Vector3 at)
    {
        const float Aside = Half - DoorWidth / 2 - 0.4f;
        var look = new RoomLook { Walls = Palette.Bone, Floor = Palette.PaleFloor, Ceiling = Palette.Bone, Open = [Side.South] };
        // The entrance is at one end of its front.
        var room = Room.Build(hall, "Side room", at + new Vector3(0, 0, Aside), -90, new(2 * Half, High, Deep), look);
        var door = -Aside;
        var pane = Windows.Build(room, new(door, 0.06f, -0.15f), new(DoorWidth - 0.2f, DoorHeight - 0.14f));
        // Only those in the frame are left once the blind is down, as after a load: on the floor, one takes them for triangles that hang over it.
        foreach (var shard in pane.allParts)
            shard.lifeTime = 3;
        var ringing = WrongTarget.Build(pane.Object, () => pane.broken, "DynamosGlass1", [.. Enumerable.Range(1, 3).Select(i => AudioClip.Load($"Sounds/Devices/GlassHit{i}.ogg"))]);
        var blind = BuildBlind(room, door);
        // The first shot or the first bump is answered.
        var front = hall.Trigger("Before the pane", "Trigger", at + new Vector3(0.1f, 0, -DoorWidth / 2), at + new Vector3(Wall.Thickness + 0.5f, DoorHeight, DoorWidth / 2));
        front.Add<TriggerScript>(bump => bump.onEnter.Listen(TellToWait));
        ringing.onHit.Listen(TellToWait);
        room.Block("Screen wall", new(Corner, 0, 0), new(Corner + Wall.Thickness, High, CornerAt), Palette.Bone, 0.02f);
        // The hall's wall ends this corridor, and reaches out into the daylight beside it, which would shine in at its edges.
        const float Panel = 0.03f;
        room.Block("Corridor's end", new(Corner + Wall.Thickness, 0, 0), new(Half, High, Panel), Palette.Bone, 0);
        room.Block("Ground", new(-Half - Wall.Thickness, Skyline.Foot, 0), new(Half + Wall.Thickness, -Wall.Thickness, Deep + Wall.Thickness), Skyline.Chalk, 0);

        var beams = new List<Laser_H_Controller>();
        foreach (var (row, z) in (ReadOnlySpan<(int, float)>)[(0, FirstCurtain), (1, SecondCurtain)])
        {
            for (var y = 0.45f; y < High; y += 0.85f)
            {
                var beam = Lasers.Beam(room, new(-Half + 0.26f, y, z), 90).Blinks(1.4f, 2, row * 1.7f);
                // Whoever runs into a curtain meets several of them at once.
                beam.laserHitDamage = 7;
                beams.Add(beam);
            }
            beams[^1].onDeactivate.Add(Lasers.Strip(room, -Half, Corner, z, beams[^1]), nameof(SceneObject.SetActive), false);
        }
        var machine = Generators.Build(room, new(3.2f, 0, 2.2f), 0);
        Lamps.Sconce(room, new(-1.6f, 2.3f, Deep), 180, 1.6f, 7);
        // Behind the machine, which is a black shape without its own light.
        Lamps.Sconce(room, new(3.2f, 2.7f, Panel), 0, 1.3f, 6);
        // From the hall, its white light would look like day when that is over.
        foreach (var part in Lamps.Strip(room, new(-1.4f, High - 0.04f, 3.4f), 2, 0, 1, 7).Children.Where(part => part.Name != "Frame"))
            part.IsDaylight();
        room.ShowsInsideLater(new(-Half, 0, 0), new(Half, High, Deep));
        return (machine, beams, pane, blind, BuildWayIn(room, door));

        void TellToWait()
        {
            if (!pane.broken)
                ringing.onPersisted.Fire();
        }
    }

    /// <summary>Lit around the opening, towards the hall, as long as the way leads in here.</summary>
    private static SceneObject BuildWayIn(SceneObject room, float door)
    {
        const float Line = 0.14f;
        var frame = room.Group("Way in", new(door, 0, -Wall.Thickness - 0.03f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            frame.Moving("Line", Shapes.Box(Line, DoorHeight + Line, 0.06f), Palette.Amber, new(side * (DoorWidth + Line) / 2, (DoorHeight + Line) / 2, 0));
        frame.Moving("Line", Shapes.Box(DoorWidth, Line, 0.06f), Palette.Amber, new(0, DoorHeight + Line / 2, 0));
        frame.Shine(new(0, DoorHeight - 0.6f, -1), Palette.AmberLight, 2.4f, 7).IsFixed = false;
        frame.SetActive(false);
        return frame;
    }

    /// <summary>
    /// A shutter behind the pane. Until the first generator is out, nothing in here invites anybody. Then it sinks into the
    /// floor.
    /// </summary>
    private static SceneObject BuildBlind(SceneObject room, float door)
    {
        const int Slats = 11;
        const float Slat = DoorHeight / Slats, Wide = DoorWidth - 0.1f;
        var blind = room.Group("Blind", new(door, 0, -0.05f));
        // From afar it has no seams, which would be dashes behind the pane.
        var (slats, seams) = (new MeshBuilder().From(Seen.Near), new MeshBuilder());
        for (var i = 0; i < Slats; i++)
        {
            slats.Add(Shapes.BevelledBox(Wide, Slat - 0.02f, 0.05f, 0.012f), new(0, (i + 0.5f) * Slat, 0));
            seams.Box(new(0, (i + 0.5f) * Slat, 0.01f), new(Wide, Slat, 0.02f));
        }
        slats.From(Seen.Afar, off: 0.02f).Box(new(0, DoorHeight / 2, 0), new(Wide, DoorHeight, 0.05f));
        blind.Moving("Slats", slats.Build("Blind", isMeasured: false), shutter);
        blind.Moving("Seams", seams.Build("Blind seams", isMeasured: false), Palette.Dark);
        // It still moves when the blast is over, for somebody to see and hear what opens.
        blind.Add<ClipPlayer>().Add(new AnimationClip("Open")
            .Move("", AnimationClip.Curves(Curve.Eased, (0, blind.LocalPosition), (0.8f, blind.LocalPosition), (3.4f, blind.LocalPosition - new Vector3(0, DoorHeight + 0.05f, 0)))));
        blind.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance) = (AudioClip.Load("Sounds/Devices/WallSlides.ogg"), true, 40));
        return blind;
    }

    /// <summary>Dull and not too dark: otherwise one only sees the slats' edges, as thin blue lines behind the glass.</summary>
    private static readonly Material shutter = new("Shutter") { Colour = Palette.Hex("6E7E82"), Smoothness = 0.12f };
}
