/*
 * Fills a wall with clocks at hashed places, and also builds a grandfather clock and a clock in
 * the floor. Build and Tall both use AddClock, which adds one clock's face, rim and dark marks to
 * three mesh builders; the caller turns each builder into a mesh with its own colour, so a whole
 * wall needs three meshes. OnFloor makes its own dial, which lies flat. Nothing is kept between
 * calls.
 */
namespace Velorn.Scenes.Level1;

/// <summary>Stopped clocks on a wall.</summary>
internal static class StoppedClocks
{
    /// <summary>
    /// Candidates, not clocks: many are rejected. The radius depends on i / Tries, so another
    /// number changes the sizes of all but the first and with them the whole layout.
    /// </summary>
    private const int Tries = 420;

    /// <summary>The parts of the wall that stay free: left, right, bottom and top.</summary>
    private static readonly (float Left, float Right, float Bottom, float Top)[] taken =
        [(-1.4f, 1.4f, 2.8f, 4.5f), (-1.95f, 1.95f, 0, 2.7f), (3.9f, 7, 0, 2.6f), (-5.8f, -4.4f, 0, 3.1f)];

    /// <param name="foot">The middle of the wall's foot. It is seen from the south.</param>
    public static void Build(SceneObject room, Vector3 foot, float half)
    {
        // Low bounds a clock's centre, so a rim may hang lower; High bounds its upper edge.
        const float Low = 0.65f, High = 4.75f;
        MeshBuilder faces = new(), rims = new(), marks = new();
        var hung = new List<Vector3>();
        // The square root shrinks the radius quickly at first: 0.46 at i = 0, but already 0.29 at
        // i = 105, a quarter of the way.
        for (var i = 0; i < Tries; i++)
        {
            // Large ones first; small ones fill the gaps.
            var radius = float.Lerp(0.46f, 0.12f, MathF.Sqrt(i / (float)Tries));
            // Z holds the radius, not a depth, for the distance test against later clocks.
            var at = new Vector3((TileNoise.Hash(i, 3) * 2 - 1) * half, float.Lerp(Low, High, TileNoise.Hash(i, 5)), radius);
            // The free areas are tested against the clock's bounding square: with radius 0.3 at x
            // = 1.6 and y = 3, its left edge at 1.3 lies within the first area, which ends at 1.4,
            // so it is dropped.
            if (MathF.Abs(at.X) + radius > half || at.Y + radius > High || taken.Any(place => at.X + radius > place.Left && at.X - radius < place.Right
                && at.Y + radius > place.Bottom && at.Y - radius < place.Top) || hung.Any(other => Vector2.Distance(new(at.X, at.Y), new(other.X, other.Y)) < radius + other.Z + 0.05f))
                continue;
            hung.Add(at);
            AddClock(faces, rims, marks, new(at.X, at.Y, -0.02f), radius, i);
        }
        var clocks = room.Group("Stopped clocks", foot);
        clocks.Fine("Faces", faces.Build("Clock faces", isMeasured: false), [Palette.Bone]);
        clocks.Fine("Rims", rims.Build("Clock rims", isMeasured: false), [Palette.WornBrass]);
        clocks.Fine("Marks", marks.Build("Clock marks", isMeasured: false), [Palette.Dark]);
    }

    /// <summary>A grandfather clock, which has stopped too.</summary>
    public static void Tall(SceneObject room, Vector3 at, float yaw)
    {
        const float High = 2.9f, Depth = 0.42f;
        var clock = room.Group("Tall clock", at, yaw);
        clock.Block("Foot", new(-0.46f, 0, 0), new(0.46f, 0.4f, Depth), Palette.Casing, 0.02f);
        clock.Block("Back", new(-0.4f, 0.4f, 0), new(0.4f, 2, 0.08f), Palette.DarkTeal, 0);
        // For side -1 the first corner has the greater x, so Block gets its corners in either
        // order.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            clock.Block("Side", new(side * 0.34f, 0.4f, 0), new(side * 0.42f, 2, Depth - 0.04f), Palette.Casing, 0.015f);
        clock.Block("Head", new(-0.5f, 2, 0), new(0.5f, High, Depth), Palette.Casing, 0.025f);
        foreach (var y in (ReadOnlySpan<float>)[0.4f, 2, High])
            clock.Detail("Line", Shapes.BevelledBox(1.02f, 0.03f, Depth + 0.04f, 0.008f), Palette.Brass, new(0, y, Depth / 2));
        MeshBuilder faces = new(), rims = new(), marks = new();
        AddClock(faces, rims, marks, default, 0.36f, 77);
        // AddClock makes dials that are seen from -z, but this clock's front is at +z, hence the
        // half turn.
        var dial = clock.Group("Dial", new(0, 2.46f, Depth + 0.02f), 180);
        dial.Fine("Face", faces.Build("Clock face", isMeasured: false), [Palette.Bone]);
        dial.Fine("Rim", rims.Build("Clock rim", isMeasured: false), [Palette.Brass]);
        dial.Fine("Marks", marks.Build("Clock marks", isMeasured: false), [Palette.Dark]);

        // The group's origin is the upper end of the rod, at the head's lower edge, so turning the
        // group would swing rod and bob together.
        var pendulum = clock.Group("Pendulum", new(0, 2, 0.24f));
        pendulum.Detail("Rod", Shapes.Box(0.02f, 1.2f, 0.012f), Palette.Brass, new(0, -0.6f, 0));
        pendulum.Detail("Bob", Forms.Disc(0.13f, 0.04f, 32), Palette.Brass, new(0, -1.2f, 0.02f), new(90, 0, 0));
    }

    /// <summary>A clock in the floor. Its long hand points to the exit in the west.</summary>
    public static void OnFloor(SceneObject room, Vector3 at, float radius)
    {
        MeshBuilder brass = new();
        brass.Add(Forms.Ring(radius - 0.05f, radius, 0.012f, 72), default).Add(Forms.Ring(0.22f, 0.3f, 0.012f, 40), default);
        for (var hour = 0; hour < 12; hour++)
        {
            var turn = Angles.FromEuler(0, hour * 30, 0);
            var length = hour % 3 == 0 ? 0.7f : 0.35f;
            // Half the length is taken off, so that long and short marks all end 0.2 inside the
            // rim.
            brass.Add(Shapes.Box(hour % 3 == 0 ? 0.11f : 0.05f, 0.012f, length), Vector3.Transform(new Vector3(0, 0, radius - 0.2f - length / 2), turn), turn);
        }
        var clock = room.Group("Floor clock", at + new Vector3(0, 0.002f, 0));
        clock.Fine("Dial", brass.Build("Floor dial", isMeasured: false), [Palette.Brass]);
        // Reaches from 0.3 to radius - 1 on the west side: for a radius of 3 it is 1.7 long with
        // its middle at -1.15. The radius must exceed 1.3.
        clock.Fine("Long hand", Shapes.Box(radius - 1.3f, 0.016f, 0.07f), [Palette.Amber], new(-0.3f - (radius - 1.3f) / 2, 0, 0));
        // The offset (0.5, 0.8) lies at about 32 degrees, the same as the turn, so the hand points
        // away from the centre. Change both together.
        clock.Fine("Short hand", Shapes.Box(0.09f, 0.014f, 1.3f), [Palette.Brass], new(0.5f, 0, 0.8f), new(0, 32, 0));
    }

    private static void AddClock(MeshBuilder faces, MeshBuilder rims, MeshBuilder marks, Vector3 at, float radius, int seed)
    {
        var facing = Angles.FromEuler(-90, 0, 0);
        faces.Add(Forms.Disc(radius, 0.03f, 28), at, facing);
        rims.Add(Forms.Ring(radius * 0.96f, radius * 1.04f + 0.008f, 0.05f, 28), at + new Vector3(0, 0, -0.005f), facing);
        for (var hour = 0; hour < 12; hour++)
            Bar(hour * 30, radius * 0.78f, radius * 0.9f, radius * (hour % 3 == 0 ? 0.05f : 0.025f));
        // A whole minute within twelve hours, so that both hands agree: 200 gives 100 and 1200
        // degrees, which is twenty past three. The minute hand's full turns do no harm.
        var minutes = MathF.Floor(TileNoise.Hash(seed, 11) * 720);
        Bar(minutes / 2, -radius * 0.1f, radius * 0.48f, radius * 0.065f);
        Bar(minutes * 6, -radius * 0.12f, radius * 0.74f, radius * 0.04f);

        // Seen from the south, a clock's hands turn towards +x.
        void Bar(float degrees, float from, float to, float width)
        {
            var turn = Angles.FromEuler(0, 0, -degrees);
            // A box is centred on its origin, so it is moved to the middle of its range before it
            // is turned about the clock's centre. A negative start gives a hand its short tail.
            marks.Add(Shapes.Box(width, to - from, 0.006f), at + Vector3.Transform(new Vector3(0, (from + to) / 2, 0), turn) - new Vector3(0, 0, 0.033f), turn);
        }
    }
}
