/*
 * Builds the whole room in coordinates local to the entrance, with z running from the entrance at
 * 0 to the exit wall at Length. Build makes the hall, two landings and the carriage between them,
 * then wires the target on the east wall to the door, the carriage's Ferry, the checkpoint and the
 * hint. The constants at the top tie the parts together: the carriage's stops, the gap between the
 * screens and the target share Middle. The carriage has to exist before the wiring, which fetches
 * its Ferry.
 */
namespace Velorn.Scenes.Level2;

/// <summary>
/// An unfinished cell moves across an abyss. The switch for the exit is hidden between two hanging walls and only
/// visible from the middle of the way, so it must be shot during the ride.
/// </summary>
internal static class HangingCells
{
    private const float West = -9, East = 9.4f, Top = 12, Bottom = -16, T = Wall.Thickness;
    private const float Speed = 2.8f, Halt = 5;
    /// <summary>
    /// The 0.3 is a slit of 0.15 between the carriage and each landing. This gives Far = 26.7 and
    /// Length = 30.7.
    /// </summary>
    private const float Landing = 4, Ride = 18, Carriage = 4.4f, Far = Landing + Ride + Carriage + 0.3f, Length = Far + 4;

    /// <summary>The middle of the ride, where the gap between the walls lies.</summary>
    private const float Middle = Landing + (Ride + Carriage + 0.3f) / 2;

    /// <summary>
    /// Returns the exit at the far wall, from which a following room can be placed as this one is
    /// from its own entrance.
    /// </summary>
    public static Exit Build(SceneObject level, Exit from)
    {
        var room = level.Group("Hanging cells", from.At, from.Yaw);
        BuildHall(room);
        Exit.Frame(room);
        Exit.Checkpoint(room, "NewRoom1");
        BuildLanding(room, 0, Landing);
        BuildLanding(room, Far, Length);
        Tasers.Clip(room, new(-2.4f, 0, 1.2f));
        Tasers.Clip(room, new(2.4f, 0, Length - 1.2f));
        var carriage = BuildCarriage(room);

        // The door is made before the target, because the target takes the door's object as what
        // it works on.
        var door = Doors.Sliding(room, new(0, 0, Length + T));
        var target = Switches.Target(room, new(East, 1.7f, Middle), -90, door.Object);
        // Large, because it is shot from a moving platform.
        target.Object.LocalScale = new Vector3(1.7f);
        target.usableOnce = true;
        // BuildCarriage has added the Ferry, so it can be fetched here without a check.
        target.m_onActivate.Add(carriage.Get<Ferry>()!, nameof(Ferry.OpenWay));
        // A line from the target leads behind the walls to the door.
        var line = Plates.Line(room, target.m_onActivate, target.m_onDeactivate,
            new(East - 0.02f, 1.7f, Middle), new(East - 0.02f, 1.7f, Length - 0.02f), new(1.05f, 1.7f, Length - 0.02f));
        // Brings about the solved state without a shot: the door opens, the target is used up, the
        // Ferry gets its OpenWay and the line is lit.
        room.LeftBehind().Add(door, nameof(PorteScript.Open)).Add(target, nameof(InterrupteurController.IsNowUnusable)).Add(carriage.Get<Ferry>()!, nameof(Ferry.OpenWay))
            .Listen(() => Plates.LeaveLit(line));
        // Whoever falls after the hit need not aim again: he comes back on board, and the exit stays open.
        var hit = room.CheckpointOnce(target.m_onActivate, "NewRoom1_1", new(-Carriage / 2, 0, Landing), new(Carriage / 2, 2, Far));
        // This is z = 6.2, above the carriage at its near stop, where its floor spans 4.15 to
        // 8.55. Whoever moves that stop must move this point too.
        hit.WakesAt(room, new(0, 1, Landing + Carriage / 2));
        room.TellWhatIsMissing(door, new(-3.4f, 0, Far + 0.2f), new(3.4f, 2, Length), "NewRoom1", "NewRoom1_1");
        BuildScreens(room, target);
        room.Hint("HangingCells", new(-1, 0, 0.5f), new(1, 2, 1.6f), target.m_onActivate);
        Procession.Build(room, West, Length, Top);
        BuildLight(room);
        Workshop.Burns(room, new(West, Bottom, 0), new(East, Bottom + 1.8f, Length), Bottom + 1);
        return Exit.Through(room, new(0, 0, Length));
    }

    private static void BuildHall(SceneObject room)
    {
        // The opening is measured from the wall's west end and its bottom, so 9 along and 16 up
        // put it at x = 0, y = 0. Half the wall's width would miss that, as East is further out
        // than West.
        Wall.Build(room, "South wall", new(West, -T / 2), new(East, -T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(-West, -Bottom));
        Wall.Build(room, "North wall", new(West, Length + T / 2), new(East, Length + T / 2), Bottom, Top, Palette.DarkCliff, T, Doorway.Opening(-West, -Bottom));
        // The side walls run on by T at both ends, to close the corners with the end walls, which
        // stand outside 0 and Length.
        Wall.Build(room, "West wall", new(West - T / 2, -T), new(West - T / 2, Length + T), Bottom, Top, Palette.Cliff);
        Wall.Build(room, "East wall", new(East + T / 2, -T), new(East + T / 2, Length + T), Bottom, Top, Palette.Cliff);
        room.Block("Ceiling", new(West - T, Top, -T), new(East + T, Top + T, Length + T), Palette.DarkCliff, 0);
        Workshop.Embers(room, new(West, Bottom + 1, 0), new(East, Bottom + 1, Length), 5, 24);
        room.Reflect(new(West, -4, 0), new(East, Top, Length));

        Workshop.HangingCell(room, new(6, -7, 8), 4, Top + 4, -90, isSolid: true);
        Workshop.HangingCell(room, new(6, -6, 23), 3, Top + 3, -90, isSolid: true);
    }

    private static void BuildLanding(SceneObject room, float from, float to)
    {
        const float Half = 3.4f;
        room.Block("Landing", new(-Half, -0.4f, from), new(Half, 0, to), Palette.PaleFloor, 0.03f);
        // Only the far landing has from > 0, and this decides which end faces the abyss. The near
        // one gets wall 0.05, open 4 and front 3.9; the far one gets 30.65, 26.7 and 26.8.
        var (wall, open, front) = from > 0 ? (to - 0.05f, from, from + 0.1f) : (from + 0.05f, to, to - 0.1f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Follows the side, then turns in along the open edge up to x = 2.3, which leaves a
            // way 4.6 wide for the carriage's 4.4.
            Walkways.Railing(room, new(side * (Half - 0.1f), 0, wall), new(side * (Half - 0.1f), 0, front), new(side * (Carriage / 2 + 0.1f), 0, front));
            room.Detail("Bracket", Shapes.BevelledBox(0.4f, 0.7f, to - from, 0.05f), Palette.Casing, new(side * 2, -0.75f, (from + to) / 2));
        }
        room.Detail("Edge", Shapes.Box(2 * Half, 0.06f, 0.03f), Palette.Amber, new(0, -0.1f, open));
    }

    /// <summary>The moving platform: an unfinished cell with a floor, four posts and a part of the roof.</summary>
    private static SceneObject BuildCarriage(SceneObject room)
    {
        // From is the carriage's middle at the near stop, 6.35. The far stop is then 24.35, and
        // Middle = 15.35 lies exactly between them.
        const float From = Landing + Carriage / 2 + 0.15f, Post = 2.7f, Reach = Carriage / 2 - 0.12f;
        var shuttle = Platforms.Shuttle(room, new(Carriage, Carriage), Speed, Waypoint.StopHere, false, new(0, 0, From), new(0, 0, Middle), new(0, 0, From + Ride));
        shuttle.activated = false;
        var carriage = shuttle.Object;
        // It stops briefly in the middle.
        var stops = shuttle.currentWaypoint!.Parent!.Children;
        // The indices follow the order in which the stops were given to Shuttle; another waypoint
        // in between would shift them.
        var ferry = carriage.Add<Ferry>(made => (made.near, made.halfway, made.far, made.halt) = (stops[0], stops[1], stops[2], Halt));
        ferry.bell = carriage.Group("Bell", new(0, 2, 0)).Add<AudioSource>(source =>
            (source.Clip, source.Is3D, source.MaxDistance, source.Volume) = (AudioClip.Load("Sounds/Devices/FairBell.ogg"), true, 14, 0.7f));
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
            {
                carriage.Moving("Post", Shapes.BevelledBox(0.12f, Post, 0.12f, 0.02f), Palette.WornBrass, new(x * Reach, Post / 2, z * Reach));
                // Hung on the carriage, so the chains travel with it, while the rail above belongs
                // to the room and stays.
                Workshop.Chain(carriage, new(x * Reach, Top, z * Reach), Top - Post);
            }
            carriage.Moving("Beam", Shapes.BevelledBox(0.14f, 0.16f, Carriage, 0.02f), Palette.WornBrass, new(x * Reach, Post, 0));
            // Railings stand only along the two sides; the ends towards the landings stay open for
            // stepping on and off.
            Walkways.Railing(carriage, new(x * Reach, 0, -Reach + 0.1f), new(x * Reach, 0, Reach - 0.1f)).Loosen();
            // What it hangs from.
            room.Detail("Rail", Shapes.BevelledBox(0.3f, 0.4f, Length, 0.03f), Palette.Casing, new(x * Reach, Top - 0.2f, Length / 2));
        }
        return carriage;
    }

    private static void BuildScreens(SceneObject room, InterrupteurController target)
    {
        // Gap is half the opening. Seen from x = 0, the line to the target crosses the screens at
        // 6 / 9.4 of the way, where the viewer's distance from Middle has shrunk to 0.36 of
        // itself. It passes within 2.2 only up to about 6 from Middle; from the near stop, 9 away,
        // it crosses at 3.3 and meets the wall.
        const float Plane = 6, Gap = 2.2f, Long = 6.1f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // near is the edge at the gap and far the outer one. For side -1 near has the greater
            // z (13.15 against 7.05), so the corners reach Block in either order.
            var (near, far) = (Middle + side * Gap, Middle + side * (Gap + Long));
            room.Block("Hanging wall", new(Plane, -2.4f, near), new(Plane + 0.2f, 5, far), Palette.Teal, 0.02f);
            room.Detail("Hanging edge", Shapes.BevelledBox(0.28f, 7.4f, 0.08f, 0.02f), Palette.Brass, new(Plane + 0.1f, 1.3f, near));
            // Light from the gap points to the target.
            foreach (var z in (ReadOnlySpan<float>)[near + side * 0.4f, far - side * 0.4f])
                Workshop.Chain(room, new(Plane + 0.1f, Top, z), Top - 5);
        }
        room.Shine(new(East - 1.4f, 2.2f, Middle), Palette.CyanLight, 2.2f, 6, 0.4f);

        // Light between the walls, which falls across the track.
        const float Reach = 13, High = 2.2f;
        room.Beam(new(East - 0.6f, High + 0.6f, Middle), new(0, 1.8f, Middle), Palette.CyanLight, 12, 20, 40, 0.5f);
        // Two panels crossed at right angles, so that when one is seen edge-on the other still
        // shows. They are as wide as the opening and reach from the east wall to x = -3.6, across
        // the track.
        foreach (var turn in (ReadOnlySpan<int>)[0, 90])
            room.Fine("Shaft of light", Shapes.Panel(2 * Gap, Reach), [shaft], new(East - Reach / 2, High, Middle), new(turn, 0, -90));
        var words = room.Says(new(-3, 0, Middle - 5), new(3, 3, Middle - 3), "HangingCells3");
        words.interrupt = true;
        // Once the target is hit, these words are switched off, so they no longer come up on a
        // later ride.
        target.m_onActivate.Add(words.Object, nameof(SceneObject.SetActive), false);
    }

    /// <summary>
    /// TextureScale repeats the panel's size, 2 * Gap = 4.4 by Reach = 13, as plain numbers.
    /// Whoever changes either in BuildScreens must change it here as well.
    /// </summary>
    private static readonly Material shaft = new("Light between the walls")
    {
        Shading = Shading.Glow, Colour = Palette.CyanLight * 0.6f, IsTwoSided = true,
        // Fades in, because a hard edge would draw a line across the target.
        Texture = Surfaces.Make("Light between the walls", (u, v) =>
        {
            // Zero at both long edges and one in the middle; squared below, it falls off softly.
            // The factors in v bring the light to zero at both ends of the shaft.
            var across = MathF.Sin(u * MathF.PI);
            return new SurfacePoint(across * across * (1 - v) * (1 - v) * Smoothing.SmoothStep(0, 0.45f, v), 0, 1);
        }, 64).Colour,
        TextureScale = new Vector2(1 / 4.4f, 1 / 13f),
    };

    private static void BuildLight(SceneObject room)
    {
        // A pair of sconces beside each doorway; those on the far wall are turned by 180, so that
        // both pairs face into the hall.
        foreach (var z in (ReadOnlySpan<float>)[0, Length])
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Lamps.Sconce(room, new(side * 1.7f, 1.9f, z), z > 0 ? 180 : 0, 1.7f, 8);
        room.Shine(new(0, 6, Length - 4), Palette.AmberLight, 3.5f, 12, 0.8f);
        foreach (var z in (ReadOnlySpan<float>)[7, 21])
            room.Shine(new(-5, 1.5f, z), Workshop.FurnaceLight, 4, 11, 1);
        Steam.Rise(room, new(West, -9, 4), new(East, -8, Length - 4), 1.5f);
        room.Hum("Ambience/Well", new(0, -6, Length / 2), 40, 0.7f, 14);
        room.Says(new(-1.2f, 0, 2.4f), new(1.2f, 2, 3), "HangingCells1", "HangingCells2");
    }
}
