using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// What is seen is sorted before it is drawn: into batches of the same shape and material, and those into rows of the same
/// material, from near to far.
/// </summary>
public sealed partial class SceneRenderer
{
    /// <summary>Batches that were not drawn for so many rounds are forgotten once there are many.</summary>
    private const int KeptRounds = 600;

    /// <summary>The nearest row reaches so many metres, and the others so many times as far as their first thing.</summary>
    private const float NearRow = 2, RowDepth = 3;

    private readonly InstanceBuffer instanceBuffer;
    private readonly Dictionary<BatchKey, Batch> batches = [];
    private readonly Dictionary<Dress, BatchGroup> groups = [];
    private readonly Spares<Batch> spareBatches = new();
    private readonly Spares<BatchGroup> spareGroups = new();
    private readonly List<Batch> drawnBatches = [];

    /// <summary>The first batch of each row.</summary>
    private readonly List<Batch> rows = [];

    /// <summary>Each with its number in its batch.</summary>
    private readonly List<(Batch Batch, int Number, MeshRenderer Renderer)> pieces = [];
    private readonly List<(MeshRenderer Renderer, int Part, Material Material, float Distance)> transparent = [];

    private float[] distances = new float[256];
    private MeshRenderer[] nearest = new MeshRenderer[256];
    private Instance[] instances = new Instance[256];
    private int round;
    private float coarseLeeway, grassLeeway;

    private void Sort(List<MeshRenderer> seen)
    {
        round++;
        coarseLeeway = CoarseParts.LeewayOn(world.Display);
        // Enlarged, the few wide blades for afar are loose triangles.
        grassLeeway = MathF.Max(CoarseParts.Unseen, coarseLeeway * 0.75f);
        knowsSunless = lightMap.Bake!.Knows(FindSun());
        drawnBatches.Clear();
        rows.Clear();
        pieces.Clear();
        transparent.Clear();
        if (distances.Length < seen.Count)
        {
            distances = new float[seen.Count * 2];
            nearest = new MeshRenderer[seen.Count * 2];
        }
        var count = 0;
        foreach (var renderer in seen)
        {
            if (!renderer.IsRunning)
                continue;
            // By their middles: a floor begins under one's feet, but most of it lies behind what stands on it.
            distances[count] = Vector3.DistanceSquared(renderer.LastBounds.Centre, eye.Place);
            nearest[count++] = renderer;
        }
        Array.Sort(distances, nearest, 0, count);
        for (var i = 0; i < count; i++)
            AddPieces(nearest[i], distances[i]);
        Array.Clear(nearest, 0, count);
        FillInstances();
    }

    private void AddPieces(MeshRenderer renderer, float distance)
    {
        var mesh = renderer.Mesh!;
        var isBaked = lightMap.Holds(renderer);
        var lampSet = LampsFor(renderer);
        var sinks = Sinks(renderer);
        var isSunless = isBaked && IsSunless(renderer);
        var nearest = Vector3.DistanceSquared(renderer.LastBounds.Nearest(eye.Place), eye.Place);
        var isCoarse = mesh.Coarse?.Suffice(nearest, mesh.Spare > 0 ? grassLeeway : coarseLeeway, renderer.LastPlace) == true;
        for (var part = 0; part < mesh.Parts.Count; part++)
        {
            if (renderer.MaterialOf(part) is not { } material)
                continue;
            if (material.IsTransparent)
            {
                AddTransparent(renderer, part, material, nearest);
                continue;
            }
            // Outlines go around the whole shape.
            var drawn = isCoarse && material.OutlineWidth == 0 ? part + mesh.Parts.Count : part;
            // What reaches down into the clouds stands in no room that it could mirror.
            var probe = Mirrors(material) && !sinks ? ProbeFor(renderer) : null;
            var key = new BatchKey(mesh, drawn, material, isBaked, probe, material.Shading == Shading.Lit ? lampSet : 0, renderer.Flutter, sinks && material.Shading == Shading.Lit, isSunless && material is { Shading: Shading.Lit, IsTwoSided: false, LetsThrough: 0 }, default);
            if (isBaked && sun != null && software?.IsWorthCutting(renderer, material, isRehearsing ? -1 : nearest) == true)
                AddParts(key, renderer, distance);
            else
                Add(key, renderer, distance);
        }
    }

    /// <summary>Those in which software drawing has less to do for each pixel.</summary>
    private void AddParts(in BatchKey key, MeshRenderer renderer, float distance)
    {
        var side = key.IsSunless || key.Material.IsEven && hasShine || key.Material.EmissionMap != null || !knowsSunless ? null : lightMap.Bake!.SunlessSide(renderer, eye.Place);
        var parts = Cutting.Divide(new(key.Sinks, key.IsSunless, key.Cut), side, stage.Surroundings.Clouds?.Height, eye.Place.Y, stackalloc Cutting.Part[Cutting.MostParts]);
        foreach (ref readonly var part in parts)
            Add(key with { Sinks = part.Sinks, IsSunless = part.IsSunless, Cut = part.Cut }, renderer, distance);
    }

    private void Add(in BatchKey key, MeshRenderer renderer, float distance)
    {
        if (!batches.TryGetValue(key, out var batch))
            batches[key] = batch = NewBatch(key);
        if (batch.Round != round)
        {
            (batch.Round, batch.Count, batch.Chosen) = (round, 0, default);
            drawnBatches.Add(batch);
            AddToRow(batch, distance);
        }
        pieces.Add((batch, batch.Count++, renderer));
    }

    /// <summary>These are sorted by their nearest points. They come nearly so.</summary>
    private void AddTransparent(MeshRenderer renderer, int part, Material material, float distance)
    {
        var at = transparent.Count;
        while (at > 0 && transparent[at - 1].Distance > distance)
            at--;
        transparent.Insert(at, (renderer, part, material, distance));
    }

    private void AddToRow(Batch batch, float distance)
    {
        var group = batch.Group;
        batch.Next = null;
        if (group.Round == round && distance < group.Reach)
        {
            group.Last!.Next = batch;
        }
        else
        {
            // What is near must be drawn first, because it hides others.
            (group.Round, group.Reach) = (round, MathF.Max(distance, NearRow * NearRow) * RowDepth * RowDepth);
            rows.Add(batch);
        }
        group.Last = batch;
    }

    private uint LampsFor(MeshRenderer renderer) =>
        eye.SeesLamps && lamps.Any ? lamps.Choose(renderer, stage.Quality.LightsPerObject) : 0;

    private void FillInstances()
    {
        var count = 0;
        foreach (var batch in drawnBatches)
        {
            batch.First = count;
            count += batch.Count;
        }
        if (instances.Length < count + transparent.Count)
            instances = new Instance[(count + transparent.Count) * 2];
        foreach (var (batch, number, renderer) in pieces)
            Fill(ref instances[batch.First + number], renderer, isSeeThrough: false);
        foreach (var (renderer, _, _, _) in transparent)
            Fill(ref instances[count++], renderer, isSeeThrough: true);
        lightMap.WriteCollected();
        instanceBuffer.Fill(instances.AsSpan(0, count));
        if (batches.Count > 2000)
            ForgetOldBatches();
    }

    private void Fill(ref Instance instance, MeshRenderer renderer, bool isSeeThrough)
    {
        instance.SetPlace(renderer.LastPlace);
        if (renderer.Grown != 1)
            Shorten(ref instance, renderer.Grown);
        if (renderer.Sway != 0)
            Lean(ref instance, renderer);
        lightMap.Fill(ref instance, renderer, isSeeThrough);
    }

    /// <summary>Not quite flat: surfaces without any height have no sides to be lit on.</summary>
    private static void Shorten(ref Instance instance, float part)
    {
        part = MathF.Max(part, 0.001f);
        (instance.RowX.Y, instance.RowY.Y, instance.RowZ.Y) = (instance.RowX.Y * part, instance.RowY.Y * part, instance.RowZ.Y * part);
    }

    /// <summary>Leans a thing that moves in the air. Its corners then need nothing but their place.</summary>
    private void Lean(ref Instance instance, MeshRenderer renderer)
    {
        // The phase depends on the place, so that things sway apart. The two waves' lengths don't fit, so it never repeats.
        var phase = world.Time.Now + instance.RowX.W * 0.7f + instance.RowZ.W * 1.3f;
        var x = renderer.Sway * (MathF.Sin(1.1f * phase) + 0.5f * MathF.Sin(2.3f * phase + 1));
        var z = renderer.Sway * (MathF.Sin(0.9f * phase) + 0.5f * MathF.Sin(2.7f * phase + 1));
        var aboveHold = instance.RowY with { W = -renderer.SwayRoot };
        instance.RowX += aboveHold * x;
        instance.RowZ += aboveHold * z;
    }

    /// <summary>Moving lamps make new combinations all the time, so old batches and groups are reused.</summary>
    private Batch NewBatch(in BatchKey key)
    {
        var batch = spareBatches.Take();
        (batch.Key, batch.Round) = (key, 0);
        var isFine = context.Use(key.Mesh).FinenessOf(key.Part).X > 0;
        // Rods thinner than a pixel are lit as if they looked at the eye.
        var dress = new Dress(key.Material, key.IsBaked, key.Probe, key.Lamps, key.Flutter, isFine, key.Sinks, key.IsSunless && !isFine, key.Cut);
        if (!groups.TryGetValue(dress, out var group))
        {
            groups[dress] = group = spareGroups.Take();
            (group.Dress, group.Round) = (dress, 0);
        }
        batch.Group = group;
        return batch;
    }

    private void ForgetOldBatches()
    {
        foreach (var (key, batch) in batches)
        {
            if (batch.Round >= round - KeptRounds)
                continue;
            batches.Remove(key);
            (batch.Key, batch.Group, batch.Next) = (default, null!, null);
            spareBatches.Return(batch);
        }
        foreach (var (dress, group) in groups)
        {
            if (group.Round >= round - KeptRounds)
                continue;
            groups.Remove(dress);
            (group.Dress, group.Last) = (default, null);
            spareGroups.Return(group);
        }
    }
}
