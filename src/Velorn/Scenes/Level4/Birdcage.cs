namespace Velorn.Scenes.Level4;

/// <summary>A round cage of upright bars. When it opens, the birds push its roof apart, and each piece swings down on the outside.</summary>
internal sealed class Birdcage
{
    /// <summary>Where the roof begins, as a part of the height.</summary>
    public const float Eaves = 0.72f;

    /// <summary>The degrees by which a piece of the roof turns until it leans on the bars.</summary>
    private const float Hangs = 209;

    private readonly int bars;

    /// <param name="wire">The radius of a bar.</param>
    public Birdcage(SceneObject parent, string name, Vector3 at, float radius, float height, int bars, float wire, Material metal)
    {
        (this.bars, Object) = (bars, parent.Group(name, at));
        var walls = new MeshBuilder();
        foreach (var up in (ReadOnlySpan<float>)[Eaves / 2, Eaves])
            walls.Add(Forms.Ring(radius - 1.5f * wire, radius + 1.5f * wire, 2.7f * wire, 40), new(0, height * up, 0));
        Vector3 top = new(0, height * (1 - Eaves), wire * 6 - radius);
        var piece = Forms.Tube(wire, default, new(0, height * 0.21f, radius * -0.28f), top);
        for (var i = 0; i < bars; i++)
        {
            var side = Object.Group("Side " + i, default, i * 360f / bars);
            walls.Add(Forms.Tube(wire, default, new(0, height * Eaves, 0)), Vector3.Transform(new(0, 0, radius), side.LocalRotation));
            var roof = side.Fine("Roof", piece, [metal], new(0, height * Eaves, radius));
            // The ring by which it was hung stays on one of them.
            if (i == 0)
                roof.Fine("Ring", Forms.Ring(4 * wire, 8 * wire, 4 * wire, 20), [metal], top + new Vector3(0, 6 * wire, -6 * wire), new(90, 0, 0));
        }
        Object.Fine("Walls", walls.Build("Birdcage", isMeasured: false), [metal]);
    }

    public SceneObject Object { get; }

    /// <param name="path">Of this cage, in the clip.</param>
    /// <param name="shuts">When it is whole again, for what is shown over and over.</param>
    public AnimationClip Opens(AnimationClip clip, string path, float from, float? shuts = null)
    {
        for (var i = 0; i < bars; i++)
        {
            // Not all at once, and not all as far.
            var (start, falls, hangs) = (from + 0.16f * TileNoise.Hash(i, 1), 0.5f + 0.12f * TileNoise.Hash(i, 2), Hangs - 7 * TileNoise.Hash(i, 3));
            List<(float, Vector3)> keys = [(0, default)];
            for (var part = 0f; part <= 1; part += 0.2f)
                keys.Add((start + part * falls, new(hangs * part * part, 0, 0)));
            // It bounces off the bars.
            foreach (var (later, back) in (ReadOnlySpan<(float, float)>)[(0.12f, 17), (0.25f, 0), (0.31f, 5), (0.37f, 0)])
                keys.Add((start + falls + later, new(hangs - back, 0, 0)));
            if (shuts is { } end)
                keys.AddRange([(end - 0.5f, new(hangs, 0, 0)), (end, default)]);
            clip.Turn($"{path}/Side {i}/Roof", AnimationClip.Curves(Curve.Linear, [.. keys]));
        }
        return clip;
    }
}
