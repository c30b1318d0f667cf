/*
 * Builds the small props that the level's builders set on roofs and along house fronts. A method
 * takes a parent and a place in that parent's coordinates, and adds its parts below it, often in a
 * group of their own, so that moving or turning the group carries them along. Most sizes are
 * fixed, and a length only decides how many panes, bars or sheets fit. No call depends on an
 * earlier one: the materials are the only thing shared, and where sizes vary, they come from a
 * hash of the caller's seed, so a level looks the same each time.
 */
namespace Velorn.Scenes.Level3;

/// <summary>Decorations for roofs.</summary>
internal static class Rooftops
{
    private static readonly Material pane = new("Skylight") { Colour = Palette.Hex("7F9EA2"), Smoothness = 0.95f };

    /// <summary>Where a lamp burns below it. By day that is hardly brighter than the sky in the others, and never amber, which shows the way.</summary>
    private static readonly Material litPane = new("Lit skylight") { Shading = Shading.Unlit, Colour = Palette.Hex("B9BFA6") };

    /// <summary>What hangs on the lines. Amber is left to the flags.</summary>
    private static readonly Material[] linen = [Rigging.PaleCloth, Rigging.Cloth("Rose linen", "C58672"), Rigging.Cloth("Blue linen", "6E9EAE")];

    /// <summary>A low skylight.</summary>
    public static void Skylight(SceneObject roof, Vector3 at, float length, float yaw = 0)
    {
        const float Half = 0.8f, High = 0.55f;
        var light = roof.Group("Skylight", at, yaw);
        light.Block("Curb", new(-Half - 0.1f, 0, -length / 2 - 0.1f), new(Half + 0.1f, 0.22f, length / 2 + 0.1f), Palette.Bone, 0.03f);
        // Three points of the cross-section and two offsets along z: a corner is the sum of one of
        // each, as left + back. The glass starts at 0.22, the top of the curb.
        Vector3 left = new(-Half, 0.22f, 0), right = new(Half, 0.22f, 0), ridge = new(0, High, 0), front = new(0, 0, -length / 2), back = new(0, 0, length / 2);
        var glass = new MeshBuilder();
        // The slopes mirror each other, so their corners run in opposite directions along z. That
        // keeps both faces turned outwards; the same holds for the lit panes below.
        glass.Polygon(left + back, ridge + back, ridge + front, left + front).Polygon(right + front, ridge + front, ridge + back, right + back);
        glass.Polygon(left + front, ridge + front, right + front).Polygon(right + back, ridge + back, left + back);
        light.Solid("Panes", glass.Build("Panes"), [pane]);
        // Rounded down, so a field is never narrower than 0.8: a length of 5 gives 6 fields of
        // 0.83. The length has to be at least 0.8, as the bars' places are divided by this count.
        var count = (int)(length / 0.8f);
        var lit = new MeshBuilder();
        for (var i = 0; i < count; i++)
        {
            // A hand's breadth from the bars, and a little above the glass.
            var (from, to) = (length * ((i + 0.08f) / count - 0.5f), length * ((i + 0.92f) / count - 0.5f));
            var up = new Vector3(0, 0.012f, 0);
            Vector3 low = Vector3.Lerp(left, ridge, 0.1f) + up, high = Vector3.Lerp(left, ridge, 0.9f) + up;
            Vector3 otherLow = Vector3.Lerp(right, ridge, 0.1f) + up, otherHigh = Vector3.Lerp(right, ridge, 0.9f) + up;
            // The left slope skips fields 1, 4, 7 and the right one 2, 5, 8. So the pattern looks
            // irregular, yet no field is dark on both sides.
            if (i % 3 != 1)
                lit.Polygon(low with { Z = to }, high with { Z = to }, high with { Z = from }, low with { Z = from });
            if (i % 3 != 2)
                lit.Polygon(otherLow with { Z = from }, otherHigh with { Z = from }, otherHigh with { Z = to }, otherLow with { Z = to });
        }
        light.Fine("Lit panes", lit.Build("Lit panes", isMeasured: false), [litPane]).IsDaylight();
        light.IsSeenWithin(150);
        // Each is the same shape as the others, so that they are drawn together.
        Mesh leftBar = Forms.Tube(0.02f, left, ridge), rightBar = Forms.Tube(0.02f, ridge, right);
        // One bar more than there are fields, so that both ends get one.
        for (var i = 0; i <= count; i++)
        {
            var z = new Vector3(0, 0.01f, length * (i / (float)count - 0.5f));
            light.Fine("Bar", leftBar, [Palette.WornBrass], z);
            light.Fine("Bar", rightBar, [Palette.WornBrass], z);
        }
    }

    /// <summary>A chimney pipe with some smoke.</summary>
    public static void Stovepipe(SceneObject roof, Vector3 at, float height)
    {
        var pipe = roof.Group("Stovepipe", at);
        pipe.Detail("Pipe", Forms.Turned("Pipe", 20, new(0.13f, height), new(0.13f, 0.1f), new(0.24f, 0)), Palette.Casing);
        pipe.Detail("Hat", Forms.Turned("Hat", 20, new(0.001f, 0.2f), new(0.28f, 0), new(0.001f, 0.02f)), Palette.WornBrass, new(0, height + 0.14f, 0));
        // The struts bridge the gap between pipe and hat: they start 0.06 below the pipe's end and
        // stop inside the hat.
        for (var i = 0; i < 3; i++)
            pipe.Fine("Strut", Shapes.Box(0.025f, 0.24f, 0.012f), [Palette.Casing], new(0.12f * MathF.Sin(i * MathF.Tau / 3), height + 0.06f, 0.12f * MathF.Cos(i * MathF.Tau / 3)), new(0, i * 120, 0));
        pipe.Barrier("Stop", new(-0.12f, 0, -0.12f), new(0.12f, height, 0.12f));
        Smoke(pipe, new(0, height + 0.2f, 0), 0.3f);
    }

    /// <summary>
    /// Sizes follow from the one given: at 0.3, a puff grows from 0.24 to 1.2. Both colours differ
    /// only in alpha, so it fades out before its life ends instead of vanishing.
    /// </summary>
    public static void Smoke(SceneObject parent, Vector3 at, float size)
    {
        // One puff after the other, each thin: several at once would hang in the sky like a second sun.
        var smoke = Steam.Rise(parent, at - new Vector3(size / 4), at + new Vector3(size / 4), 1.6f);
        (smoke.Burst, smoke.Lifetime, smoke.Pull) = (1, new(2.4f, 3.6f), new Vector3(0.35f, 0.3f, 0.5f));
        (smoke.StartSize, smoke.EndSize) = (size * 0.8f, size * 4);
        (smoke.StartColour, smoke.EndColour) = (Palette.Hex("D8CCC2").WithAlpha(0.34f), Palette.Hex("D8CCC2").WithAlpha(0));
    }

    /// <summary>A deck chair.</summary>
    public static void Chair(SceneObject roof, Vector3 at, float yaw)
    {
        var chair = roof.Group("Chair", at, yaw);
        // The two legs on a side cross: the long one rises to the back at -z, the short one to the
        // front. Whoever sits there looks along z.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            chair.Fine("Leg", Forms.Tube(0.022f, new(side * 0.29f, 0, 0.45f), new(side * 0.29f, 1, -0.5f)), [Natural.Wood]);
            chair.Fine("Leg", Forms.Tube(0.022f, new(side * 0.26f, 0, -0.4f), new(side * 0.26f, 0.5f, 0.5f)), [Natural.Wood]);
        }
        var seat = new MeshBuilder();
        // The left edge of the cloth, from the top of the back to the front. Each pair of
        // neighbours spans one strip, so five points make four.
        ReadOnlySpan<Vector3> sag = [new(-0.26f, 0.98f, -0.48f), new(-0.26f, 0.6f, -0.24f), new(-0.26f, 0.34f, 0.04f), new(-0.26f, 0.34f, 0.3f), new(-0.26f, 0.5f, 0.49f)];
        for (var i = 0; i + 1 < sag.Length; i++)
            seat.Rectangle(sag[i], new(0.52f, 0, 0), sag[i + 1] - sag[i]);
        chair.Fine("Seat", seat.Build("Seat", isMeasured: false), [Rigging.Sailcloth]).CastsShadow();
        chair.Barrier("Frame", new(-0.3f, 0, -0.45f), new(0.3f, 0.5f, 0.45f));
    }

    /// <summary>Washing on a rope along the front of a house.</summary>
    public static void WashingAlong(SceneObject parent, Vector3 from, Vector3 to, float slack, int seed)
    {
        Rigging.Rope(parent, from, to, slack, 0.014f);
        // A bracket reaches from the rope almost a metre towards +z, so the house has to stand on
        // that side and the rope has to run along x.
        foreach (var end in (ReadOnlySpan<Vector3>)[from, to])
            parent.Fine("Bracket", Shapes.Box(0.05f, 0.05f, 1), [Palette.Casing], end + new Vector3(0, 0, 0.48f));
        var sheets = new MeshBuilder();
        var (length, along) = (Vector3.Distance(from, to), Vector3.Normalize((to - from) with { Y = 0 }));
        // One part of the mesh per material, in the order of linen. Each pass walks the whole rope
        // again and draws only its own colour, which works because the hash gives sheet i the same
        // size in each pass.
        for (var colour = 0; colour < linen.Length; colour++)
        {
            if (colour > 0)
                sheets.NextPart();
            for (var (i, at) = (0, 1.2f); at < length - 1.8f; i++)
            {
                var (wide, high) = (0.6f + 0.8f * TileNoise.Hash(i, seed, 1), 0.7f + 0.8f * TileNoise.Hash(i, seed, 2));
                // Neighbours differ in colour: seed 1 gives 1, 0, 2, 1 and so on. The seed must
                // not be negative, or the remainder could match no colour.
                if ((i * 2 + seed) % linen.Length == colour)
                {
                    Vector3 left = Rigging.OnRope(from, to, slack, at / length) - from, right = Rigging.OnRope(from, to, slack, (at + wide) / length) - from;
                    sheets.Rectangle(left, right - left, new(0, -high, 0));
                }
                // Also for sheets that this pass leaves out, or the colours would overlap.
                at += wide + 0.12f + 0.5f * TileNoise.Hash(i, seed, 3);
            }
        }
        // The mesh is relative to the rope's start, and so is the height it sways from, that of
        // the rope's middle: -0.35 for a level rope with a slack of 0.35.
        parent.Fine("Washing", sheets.Build("Washing", isMeasured: false), linen, from).Swaying(0.05f, (to.Y - from.Y) / 2 - slack);
    }

    /// <summary>Washing that moves in the wind, between two posts along the x axis.</summary>
    public static void Washing(SceneObject roof, Vector3 at, float length, float yaw = 0)
    {
        const float High = 2.3f;
        var line = roof.Group("Washing", at, yaw);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            line.Fine("Post", Shapes.Cylinder(0.04f, High + 0.1f, 10), [Natural.Wood], new(side * length / 2, High / 2, 0)).CastsShadow();
            line.Barrier("Stop", new(side * length / 2 - 0.05f, 0, -0.05f), new(side * length / 2 + 0.05f, High, 0.05f));
        }
        Rigging.Rope(line, new(-length / 2, High, 0), new(length / 2, High, 0), 0.08f);
        // Each sheet gets at least 1.5 of the rope and is 1.1 wide, so they never touch. A length
        // of 5 gives three, centred at -1.67, 0 and 1.67; below 1.5 the rope stays empty.
        var count = (int)(length / 1.5f);
        for (var i = 0; i < count; i++)
        {
            var (wide, high) = (1.1f, i % 2 == 0 ? 1.5f : 1.05f);
            var x = length * ((i + 0.5f) / count - 0.5f);
            // The top edge is level with the lowest point of the rope, which sags by 0.08. The
            // sheet's origin is its middle, so it sways from half its height above that.
            line.Fine("Sheet", Shapes.Panel(wide, high), [linen[i % linen.Length]], new(x, High - 0.08f - high / 2, 0)).CastsShadow().Swaying(0.07f, high / 2);
        }
    }
}
