/*
 * Builds single sitting crows with a looped idle clip, and flocks whose birds follow flight paths
 * made from keyframes. In a flock, the outer object of each crow has the animator, which moves its
 * child "Bird"; that child has a clip player of its own, which beats the wings. Ways computes a
 * climb and a circle for each bird, and CrowsController gets the animators. All variation comes
 * from hashes of a seed or of the bird's index, so the same input gives the same crows. Clips find
 * their objects by name, so names in groups and clips must agree.
 */
namespace Velorn.Templates;

/// <summary>Crows, sitting and flying.</summary>
public static class Crows
{
    /// <summary>
    /// The animator flag that switches between Circle and Glide.
    /// </summary>
    private const string Slow = "Slow";

    private static readonly Material feathers = new("Feathers") { Colour = Palette.Hex("1B1A24"), Smoothness = 0.3f }, beak = new("Beak") { Colour = Palette.Hex("4A4652"), Smoothness = 0.5f };

    /// <summary>Folded wings are a little paler than the bird: else it would be one dark shape in the aviary's light.</summary>
    private static readonly Material quills = new("Quills") { Colour = Palette.Hex("2C2B3A"), Smoothness = 0.35f }, eyes = new("Eyes") { Colour = Palette.Bone.Colour, Smoothness = 0.6f };

    /// <summary>
    /// One mesh for each side, because Flat mirrors the corners itself and no negative scale is
    /// needed.
    /// </summary>
    private static readonly Mesh body = Body(), left = Wing(-1), right = Wing(1);

    /// <summary>A sitting crow with idle movements.</summary>
    public static SceneObject Sitting(SceneObject parent, Vector3 at, float yaw, int seed)
    {
        var crow = parent.Group("Crow", at, yaw);
        // The claws end 0.167 below the mesh's middle, so this height sets them just above the
        // ground. The clip's Move keys repeat it: change them together.
        var shown = crow.Group("Body", new(0, 0.17f, 0));
        shown.Moving("Shape", perched, [feathers, beak, eyes]);
        // The folded wing is round like the trunk; the scale of 0.4 flattens it against the bird's
        // side.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shown.Fine("Folded wing", folded, [quills], new(side * 0.076f, 0.015f, -0.025f), new(42, side * 6, side * 5)).LocalScale = new(0.4f, 1, 1);
        // Seconds into the clip. A hash of 0.5 starts the glance at 2.9 and ends it at 3.95; it
        // must end before the last key at 7.
        float At(int i) => 0.4f + 5 * TileNoise.Hash(seed, i);
        var turn = 30 * (TileNoise.Hash(seed, 7) - 0.3f);
        // Both tracks end in the pose they start with, so the loop does not jump. The glance turns
        // the whole body, and the hop follows near the end.
        crow.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Sit", 7, loops: true)
            .Turn("Body", (0, default), (At(1), default), (At(1) + 0.12f, new(0, turn, 0)), (At(1) + 0.9f, new(6, turn, 0)), (At(1) + 1.05f, default), (7, default))
            .Move("Body", (0, new(0, 0.17f, 0)), (6.4f, new(0, 0.17f, 0)), (6.5f, new(0, 0.21f, 0.01f)), (6.6f, new(0, 0.17f, 0)), (7, new(0, 0.17f, 0))));
        return crow;
    }

    /// <summary>A flock that takes off one by one and then circles. Inactive until it is enabled.</summary>
    /// <param name="middle">The centre of the circle, at the height of the start, in the parent's axes.</param>
    public static CrowsController Flock(SceneObject parent, Vector3 from, Vector3 middle, float rise, float radius, int count)
    {
        var flock = parent.Group("Flock");
        flock.SetActive(false);
        var birds = new Animator[count];
        for (var i = 0; i < count; i++)
        {
            var crow = flock.Group("Crow " + i);
            // Each crow is inactive as well as the flock, so enabling the flock alone shows no
            // bird.
            crow.SetActive(false);
            var bird = crow.Group("Bird", from);
            bird.Moving("Shape", body, [feathers, beak]);
            foreach (var (name, wing, side) in (ReadOnlySpan<(string, Mesh, int)>)[("Left", left, -1), ("Right", right, 1)])
                bird.Moving(name, wing, feathers, new(side * 0.05f, 0.05f, 0.02f));
            bird.CastNoShadows();
            // Slightly different beats, such as 0.34 seconds for a hash of 0.5, keep the birds out
            // of step.
            var beat = 0.3f + 0.08f * TileNoise.Hash(i, 3);
            bird.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Beat", loops: true)
                .Turn("Left", (0, new(0, 0, -38)), (beat / 2, new(0, 0, 32)), (beat, new(0, 0, -38)))
                .Turn("Right", (0, new(0, 0, 38)), (beat / 2, new(0, 0, -32)), (beat, new(0, 0, 38))));
            birds[i] = crow.Add<Animator>(made => made.States = Ways(from, middle, rise, radius, i));
        }
        return flock.Add<CrowsController>(made => (made.animators, made.delay, made.duration) = (birds, 2.5f, 3));
    }

    private static AnimatorStates Ways(Vector3 from, Vector3 middle, float rise, float radius, int seed)
    {
        const int Steps = 10, Corners = 12;
        // Starts are 137 degrees apart, and odd birds circle the other way round: bird 0 starts at
        // 0, bird 1 at 137 in reverse, bird 2 at 274.
        var (start, way) = (seed * 137f, seed % 2 == 0 ? 1 : -1);
        var far = radius * (0.55f + 0.45f * TileNoise.Hash(seed, 1));
        // Angle 0 lies on the z axis and 90 on the x axis, as with a heading.
        Vector3 Around(float angle, float up, float reach)
        {
            var (sin, cos) = MathF.SinCos(angle * Angles.ToRadians);
            return middle + new Vector3(sin * reach, up, cos * reach);
        }
        Span<(float, Vector3)> places = stackalloc (float, Vector3)[Steps + 1];
        Span<(float, Vector3)> turns = stackalloc (float, Vector3)[Steps + 1];
        var seconds = 6 + 2 * TileNoise.Hash(seed, 2);
        for (var i = 0; i <= Steps; i++)
        {
            var part = i / (float)Steps;
            var angle = start + way * 620 * part;
            // The first key is the perch itself, the others lie around the middle. The reach grows
            // from 0.6 of the full radius at step 1 to all of it at step 3, and the height ends at
            // the full rise.
            places[i] = (seconds * part, i == 0 ? from : Around(angle, rise * part * (0.9f + 0.1f * part), far * MathF.Min(1, 0.4f + part * 2)));
            // A quarter turn ahead of the angle is the direction of flight. The nose is up by 28
            // degrees until step 7, then nearly level; the roll changes sign with the direction.
            turns[i] = (seconds * part, new(part < 0.8f ? -28 : -5, angle + way * 90, way * -24));
        }
        // The circle starts at the angle where the climb ends, so 620 must be the same in both
        // places.
        var last = start + way * 620;
        Span<(float, Vector3)> ring = stackalloc (float, Vector3)[Corners + 1];
        Span<(float, Vector3)> headings = stackalloc (float, Vector3)[Corners + 1];
        for (var i = 0; i <= Corners; i++)
        {
            // Angles run on past 360 instead of wrapping: the linear curves would otherwise spin
            // the bird backwards. First and last key differ by a full turn, which is the same
            // pose.
            var angle = last + way * 360f * i / Corners;
            // One whole sine wave per round, so the height also matches where the loop closes.
            ring[i] = (9f * i / Corners, Around(angle, rise + 0.5f * MathF.Sin(i * MathF.Tau / Corners + seed), far));
            headings[i] = (9f * i / Corners, new(0, angle + way * 90, way * -18));
        }
        AnimationClip Clip(string name, bool loops, ReadOnlySpan<(float, Vector3)> place, ReadOnlySpan<(float, Vector3)> turn) => new AnimationClip(name, loops: loops)
            .Move("Bird", AnimationClip.Curves(Curve.Linear, place)).Turn("Bird", AnimationClip.Curves(Curve.Linear, turn));
        var circle = Clip("Circle", true, ring, headings);
        // Rise plays once and no change leads back to it. Circle and Glide share one clip.
        return new AnimatorStates().Add("Rise", Clip("Rise", false, places, turns)).Add("Circle", circle).Add("Glide", circle, 0.5f)
            .Change("Rise", "Circle", 0.2f, When.Played()).Change("Circle", "Glide", 0.3f, When.On(Slow)).Change("Glide", "Circle", 0.3f, When.Off(Slow));
    }

    /// <summary>Its head along z.</summary>
    private static Mesh Body()
    {
        // Turned shapes have their length along y; this lays it along z, with the positive end as
        // the head.
        var lying = Angles.FromEuler(90, 0, 0);
        var build = new MeshBuilder().Add(Forms.Turned("Trunk", 14, new(0.001f, 0.25f), new(0.045f, 0.235f), new(0.058f, 0.2f), new(0.045f, 0.15f), new(0.085f, 0.05f), new(0.08f, -0.06f), new(0.04f, -0.16f), new(0.001f, -0.2f)), default, lying);
        // Five tail feathers, fanned from 194 to 166 degrees around straight back, the outer ones
        // a little lower.
        for (var i = -2; i <= 2; i++)
            Feather(build, new(0.014f * i, -0.003f * Math.Abs(i), -0.13f), 180 - 7 * i, 0.2f, 0.045f);
        // Parts take the materials in order, so this one must stay second, after the feathers.
        build.NextPart().Add(Forms.Turned("Beak", 10, new(0.001f, 0.34f), new(0.014f, 0.27f), new(0.026f, 0.235f)), new(0, -0.005f, 0), lying);
        return build.Build("Crow", isMeasured: false);
    }

    /// <summary>Upright on its claws, with its head drawn in between the shoulders. Its middle is at the height of its breast.</summary>
    private static readonly Mesh perched = Perched();

    private static Mesh Perched()
    {
        var leaning = Angles.FromEuler(36, 0, 0);
        var build = new MeshBuilder()
            .Add(Forms.TurnedCurve("Trunk", 18, new(0.001f, 0.16f), new(0.045f, 0.135f), new(0.08f, 0.07f), new(0.094f, 0), new(0.075f, -0.09f), new(0.03f, -0.16f), new(0.001f, -0.175f)), default, leaning)
            .Add(Shapes.Sphere(0.06f, 18), new(0, 0.14f, 0.09f))
            .Add(Shapes.BevelledBox(0.075f, 0.2f, 0.018f, 0.008f), new(0, -0.17f, -0.15f), leaning);
        // The second part, beak and legs, shares the beak material; the eyes follow as the third.
        // At 104 degrees the beak points forwards and slightly down.
        build.NextPart().Add(Forms.Turned("Beak", 10, new(0.001f, 0.085f), new(0.013f, 0.05f), new(0.023f, 0)), new(0, 0.135f, 0.138f), Angles.FromEuler(104, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Cylinder(0.009f, 0.1f, 8), new(side * 0.035f, -0.11f, 0)).Add(Shapes.BevelledBox(0.022f, 0.018f, 0.07f, 0.006f), new(side * 0.035f, -0.158f, 0.015f));
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Sphere(0.009f, 10), new(side * 0.044f, 0.155f, 0.126f));
        return build.Build("Sitting crow", isMeasured: false);
    }

    private static readonly Mesh folded = Forms.TurnedCurve("Folded wing", 14, new(0.001f, 0.12f), new(0.05f, 0.07f), new(0.062f, 0), new(0.045f, -0.1f), new(0.001f, -0.25f));

    /// <summary>From its shoulder outwards: the arm, short feathers along it, and long ones that spread at its end. Seen from above and below.</summary>
    private static Mesh Wing(int side)
    {
        const int Short = 7, Long = 7;
        var build = new MeshBuilder();
        Flat(build, side, [new(0, 0, 0.07f), new(0.12f, 0.01f, 0.1f), new(0.23f, 0.015f, 0.1f), new(0.28f, 0.015f, 0.07f), new(0.24f, 0.008f, -0.01f), new(0, 0, -0.04f)]);
        for (var i = 0; i < Short; i++)
            Feather(build, new(0.01f + 0.034f * i, 0.001f * i, 0.01f), 178 - 3 * i, 0.15f + 0.006f * i, 0.052f, side);
        // They fan from 156 degrees, almost backwards, to 78, almost straight outwards. The fourth
        // is the longest, at about 0.265.
        for (var i = 0; i < Long; i++)
            Feather(build, new(0.235f + 0.005f * i, 0.008f + 0.0015f * i, 0.02f + 0.01f * i), 156 - 13 * i, 0.19f + 0.075f * MathF.Sin((i + 1) * 0.4f), 0.046f, side);
        return build.Build("Wing", isMeasured: false);
    }

    /// <param name="angle">Degrees from its z axis towards that side.</param>
    private static void Feather(MeshBuilder build, Vector3 root, float angle, float length, float width, int side = 1)
    {
        var (sin, cos) = MathF.SinCos(angle * Angles.ToRadians);
        // Along runs from root to tip, aside is at a right angle to it, both as shares of length
        // and width.
        Vector3 At(float along, float aside) => root + new Vector3(sin, 0, cos) * (along * length) + new Vector3(cos, 0, -sin) * (aside * width);
        Flat(build, side, [At(0, -0.3f), At(0.6f, -0.5f), At(0.9f, -0.3f), At(1, 0), At(0.9f, 0.3f), At(0.6f, 0.5f), At(0, 0.3f)]);
    }

    private static void Flat(MeshBuilder build, int side, Span<Vector3> corners)
    {
        // Changes the caller's corners in place, and they are reversed below: pass a fresh list
        // each time.
        foreach (ref var corner in corners)
            corner.X *= side;
        build.Polygon(corners);
        // The same outline in the opposite order gives the other face. With both drawn, mirroring
        // cannot leave a wing visible from one side only.
        corners.Reverse();
        build.Polygon(corners);
    }
}
