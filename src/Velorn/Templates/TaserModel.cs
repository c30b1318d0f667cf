namespace Velorn.Templates;

/// <summary>
/// The taser and the gloved hand around it. The origin is where the barrel meets the grip; the barrel points along z. In
/// metres, as they are: one sees them from half a metre away.
/// </summary>
internal static class TaserModel
{
    /// <summary>Where shots leave it.</summary>
    public static readonly Vector3 Muzzle = new(0, 0.036f, 0.285f);

    private static readonly Quaternion alongBarrel = Angles.FromEuler(90, 0, 0);

    // The fingers around the grip, from the knuckle on the right, round the front, to the tip on the left.
    private static readonly Vector3[][] fingers =
    [
        [new(0.022f, -0.006f, -0.03f), new(0.031f, 0.002f, 0.012f), new(0.029f, 0.008f, 0.046f), new(0.025f, 0.01f, 0.07f)],
        [new(0.024f, -0.03f, -0.038f), new(0.031f, -0.03f, 0.002f), new(0.012f, -0.031f, 0.024f), new(-0.02f, -0.032f, 0.012f), new(-0.026f, -0.033f, -0.008f)],
        [new(0.024f, -0.051f, -0.045f), new(0.031f, -0.051f, -0.004f), new(0.012f, -0.052f, 0.018f), new(-0.02f, -0.053f, 0.006f), new(-0.026f, -0.054f, -0.014f)],
        [new(0.022f, -0.071f, -0.052f), new(0.029f, -0.071f, -0.012f), new(0.011f, -0.072f, 0.009f), new(-0.018f, -0.073f, -0.002f), new(-0.024f, -0.074f, -0.02f)],
    ];

    private static readonly Vector3 wrist = new(0.016f, -0.078f, -0.118f), elbow = new(0.105f, -0.205f, -0.42f);

    /// <summary>Casing, brass and steel.</summary>
    public static readonly Mesh Body = BuildBody();

    /// <summary>All that glows in the chosen colour.</summary>
    public static readonly Mesh Lights = BuildLights();

    public static readonly Mesh Hand = BuildHand();

    /// <summary>From the elbow to a shoulder far away.</summary>
    public static readonly Vector3 UpperArm = Vector3.Normalize(new(-0.25f, 0.22f, -0.93f));

    /// <summary>A whole coat sleeve around a bent arm: its cloth, and the hem and the patch on the elbow.</summary>
    public static readonly Mesh Sleeve = BuildSleeve();

    /// <summary>The seams of the glove.</summary>
    public static readonly Mesh Seams = BuildSeams();

    public static readonly Material[] BodyMaterials = [Palette.Casing, Palette.Brass, Palette.Steel];

    private static Mesh BuildBody()
    {
        var build = new MeshBuilder();
        // A long back, a lower frame set off by a gap, and the grip, raked back.
        build.Add(Shapes.BevelledBox(0.046f, 0.034f, 0.2f, 0.009f), new Vector3(0, 0.046f, 0.045f));
        build.Add(Shapes.BevelledBox(0.038f, 0.024f, 0.17f, 0.007f), new Vector3(0, 0.014f, 0.05f));
        build.Add(Shapes.BevelledBox(0.034f, 0.12f, 0.046f, 0.012f), new Vector3(0, -0.052f, -0.024f), Angles.FromEuler(-17, 0, 0));
        build.Add(Shapes.BevelledBox(0.05f, 0.05f, 0.034f, 0.01f), new Vector3(0, 0.036f, 0.152f));
        // The guard before the trigger.
        build.Add(Forms.Tube(0.0042f, new(0, 0.004f, 0.064f), new(0, -0.034f, 0.058f), new(0, -0.04f, 0.012f)), default);
        build.NextPart();
        build.Add(Shapes.BevelledBox(0.05f, 0.005f, 0.15f, 0.002f), new Vector3(0, 0.0285f, 0.05f));
        build.Add(Shapes.BevelledBox(0.012f, 0.006f, 0.13f, 0.002f), new Vector3(0, 0.065f, 0.04f));
        foreach (var z in (ReadOnlySpan<float>)[0.171f, 0.206f, 0.241f])
            build.Add(Forms.Ring(0.015f, 0.0225f, 0.008f, 24), new Vector3(0, Muzzle.Y, z), alongBarrel);
        build.Add(Shapes.BevelledBox(0.036f, 0.008f, 0.05f, 0.003f), new Vector3(0, -0.112f, -0.043f), Angles.FromEuler(-17, 0, 0));
        build.NextPart();
        // Two prongs hold the coil between them.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Add(Shapes.BevelledBox(0.006f, 0.012f, 0.115f, 0.002f), new Vector3(side * 0.0225f, Muzzle.Y, 0.222f));
            build.Add(Shapes.BevelledBox(0.01f, 0.008f, 0.014f, 0.002f), new Vector3(side * 0.019f, Muzzle.Y, 0.278f), Angles.FromEuler(0, -side * 30, 0));
        }
        build.Add(Shapes.BevelledBox(0.007f, 0.03f, 0.007f, 0.002f), new Vector3(0, -0.014f, 0.022f), Angles.FromEuler(14, 0, 0));
        for (var rib = 0; rib < 5; rib++)
            build.Add(Shapes.BevelledBox(0.048f, 0.02f, 0.004f, 0.001f), new Vector3(0, 0.05f, -0.04f + rib * 0.009f));
        return build.Build("Taser", isMeasured: false);
    }

    private static Mesh BuildLights()
    {
        var build = new MeshBuilder();
        build.Add(Shapes.Cylinder(0.0095f, 0.095f, 16), new Vector3(0, Muzzle.Y, 0.212f), alongBarrel);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Add(Shapes.BevelledBox(0.002f, 0.005f, 0.088f, 0.001f), new Vector3(side * 0.0232f, 0.046f, 0.075f));
            build.Add(Shapes.BevelledBox(0.002f, 0.003f, 0.05f, 0.001f), new Vector3(side * 0.0192f, 0.014f, 0.09f));
        }
        return build.Build("Taser lights", isMeasured: false);
    }

    private static Mesh BuildHand()
    {
        var build = new MeshBuilder();
        for (var i = 0; i < fingers.Length; i++)
            Limb(build, i == 3 ? 0.0095f : 0.011f, i == 3 ? 0.008f : 0.0092f, fingers[i]);
        // The thumb lies along the left side.
        Limb(build, 0.0145f, 0.0095f, new(0.004f, -0.036f, -0.078f), new(-0.022f, -0.012f, -0.05f), new(-0.0325f, -0.002f, -0.015f), new(-0.031f, 0, 0.016f));
        // The back of the hand, in two rolls that run into each other, and the ball of the thumb.
        Limb(build, 0.02f, 0.017f, new(0.012f, -0.07f, -0.104f), new(0.02f, -0.022f, -0.056f), new(0.022f, -0.01f, -0.034f));
        Limb(build, 0.021f, 0.017f, new(0.014f, -0.08f, -0.108f), new(0.021f, -0.055f, -0.07f), new(0.022f, -0.046f, -0.046f));
        Limb(build, 0.021f, 0.015f, new(0.012f, -0.086f, -0.11f), new(0.018f, -0.074f, -0.076f), new(0.021f, -0.068f, -0.054f));
        Limb(build, 0.024f, 0.015f, new(0.008f, -0.07f, -0.105f), new(-0.001f, -0.04f, -0.078f), new(-0.012f, -0.024f, -0.062f));
        Limb(build, 0.024f, 0.019f, new(0.01f, -0.082f, -0.112f), new(0.004f, -0.062f, -0.084f), new(0.006f, -0.05f, -0.066f));
        build.NextPart();
        Limb(build, 0.031f, 0.046f, wrist, Vector3.Lerp(wrist, elbow, 0.5f), elbow);
        build.NextPart();
        Limb(build, 0.0345f, 0.0355f, Vector3.Lerp(wrist, elbow, 0.02f), Vector3.Lerp(wrist, elbow, 0.13f));
        return build.Build("Hand", isMeasured: false);
    }

    private static Mesh BuildSleeve()
    {
        var build = new MeshBuilder();
        // From the hem to the elbow and on to the shoulder, with folds that are deepest where the arm bends.
        const float Step = 0.012f, Hem = 0.22f, Shoulder = 2.4f;
        var fore = (elbow - wrist).Length();
        var cloth = new List<(Vector3 At, float Radius)>();
        for (var along = Hem * fore; along < fore + Shoulder; along += along < fore + 0.4f ? Step : 0.2f)
        {
            var bend = along - fore;
            var fold = 0.005f * MathF.Sin(bend * 95 + 2 * MathF.Sin(bend * 23)) * (0.2f + MathF.Exp(-bend * bend * 160));
            cloth.Add((OnArm(bend), 0.045f + 0.016f * MathF.Min(1, along / fore) + 0.012f * Math.Clamp(bend, 0, 1) + fold));
        }
        Skin(build, cloth);
        build.NextPart();
        Limb(build, 0.051f, 0.052f, OnArm((Hem - 1) * fore), OnArm((Hem - 0.88f) * fore));
        // The patch lies on the outer side of the bend.
        var outwards = 0.02f * Vector3.Normalize(Vector3.Normalize(elbow - wrist) - UpperArm);
        Limb(build, 0.05f, 0.05f, OnArm(-0.045f) + outwards, OnArm(0) + outwards, OnArm(0.045f) + outwards);
        return build.Build("Sleeve", isMeasured: false);

        // Metres behind the elbow, which is round.
        static Vector3 OnArm(float behind)
        {
            const float Round = 0.09f;
            var (before, after) = (Vector3.Normalize(elbow - wrist), UpperArm);
            if (MathF.Abs(behind) >= Round)
                return elbow + behind * (behind < 0 ? before : after);
            var part = (behind + Round) / (2 * Round);
            return Vector3.Lerp(Vector3.Lerp(elbow - Round * before, elbow, part), Vector3.Lerp(elbow, elbow + Round * after, part), part);
        }
    }

    private static Mesh BuildSeams()
    {
        var build = new MeshBuilder();
        foreach (var part in (ReadOnlySpan<float>)[0.05f, 0.09f])
            build.Add(Forms.Ring(0.034f, 0.0372f, 0.004f, 28), Vector3.Lerp(wrist, elbow, part), Angles.FromTo(Vector3.UnitY, Vector3.Normalize(elbow - wrist)));
        // Along the thumb and the back of the hand, where one sees them while aiming.
        Stitch(new(-0.3f, 0.85f, -0.45f), 0.012f, new(-0.008f, -0.026f, -0.066f), new(-0.022f, -0.012f, -0.05f), new(-0.0325f, -0.002f, -0.015f), new(-0.031f, 0, 0.008f));
        Stitch(new(0.25f, 0.75f, -0.6f), 0.0195f, new(0.013f, -0.06f, -0.095f), new(0.02f, -0.022f, -0.056f), new(0.022f, -0.012f, -0.038f));
        return build.Build("Seams", isMeasured: false);

        void Stitch(Vector3 side, float lift, params Vector3[] points) =>
            Limb(build, 0.0013f, 0.0013f, [.. points.Select(point => point + Vector3.Normalize(side) * lift)]);
    }

    /// <summary>A round thing through the points, as thick as given at both ends, which are closed softly.</summary>
    private static void Limb(MeshBuilder build, float start, float end, params Vector3[] points)
    {
        const int Steps = 5, Cap = 4;
        var path = new List<(Vector3 At, float Radius)>();
        var last = (points.Length - 1) * Steps;
        for (var i = 0; i <= last; i++)
            path.Add((Along(points, i / (float)Steps), float.Lerp(start, end, i / (float)last)));
        var (tail, tip) = (path[0], path[^1]);
        var (back, ahead) = (Vector3.Normalize(tail.At - path[1].At), Vector3.Normalize(tip.At - path[^2].At));
        for (var i = 1; i <= Cap; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / Cap);
            cos = MathF.Max(cos, 0.02f);
            path.Insert(0, (tail.At + back * tail.Radius * sin, tail.Radius * cos));
            path.Add((tip.At + ahead * tip.Radius * sin, tip.Radius * cos));
        }
        Skin(build, path);
    }

    /// <summary>A smooth way through all points; whole numbers are the points themselves.</summary>
    private static Vector3 Along(Vector3[] points, float place)
    {
        var i = Math.Min((int)place, points.Length - 2);
        var t = place - i;
        Vector3 a = points[Math.Max(i - 1, 0)], b = points[i], c = points[i + 1], d = points[Math.Min(i + 2, points.Length - 1)];
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    private static void Skin(MeshBuilder build, List<(Vector3 At, float Radius)> path)
    {
        const int Sides = 14;
        var up = Vector3.UnitY;
        var length = 0f;
        var previous = -1;
        for (var i = 0; i < path.Count; i++)
        {
            var (before, after) = (path[Math.Max(i - 1, 0)], path[Math.Min(i + 1, path.Count - 1)]);
            var way = after.At - before.At;
            var ahead = Vector3.Normalize(way);
            var right = Vector3.Normalize(Vector3.Cross(up, ahead));
            up = Vector3.Cross(ahead, right);
            length += Vector3.Distance(path[i].At, before.At);
            var first = -1;
            for (var side = 0; side <= Sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / Sides);
                var outwards = right * cos + up * sin;
                // Where it grows thinner the surface turns forwards.
                var normal = Vector3.Normalize(outwards * way.Length() - ahead * (after.Radius - before.Radius));
                var at = build.Vertex(path[i].At + outwards * path[i].Radius, normal, new Vector2(length, MathF.Tau * 0.02f * side / Sides));
                first = first < 0 ? at : first;
            }
            for (var side = 0; previous >= 0 && side < Sides; side++)
                build.Quad(previous + side, previous + side + 1, first + side + 1, first + side);
            previous = first;
        }
    }
}
