using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Meshes: drawn in batches of the same shape and material, and those in rows of the same material. The rows are sorted from
/// near to far.
/// </summary>
public sealed partial class SceneRenderer
{
    /// <summary>Batches that were not drawn for so many rounds are forgotten once there are many.</summary>
    private const int KeptRounds = 600;

    /// <summary>The nearest row reaches so many metres, and the others so many times as far as their first thing.</summary>
    private const float NearRow = 2, RowDepth = 3;

    /// <summary>Fewer rows are not worth handing on to the threads of software drawing, nor are fewer pixels: the sides of reflections.</summary>
    private const int LeastRows = 2, LeastPixels = 100_000;

    /// <summary>Fewer pieces of grass are not either. A row has dozens of them, with thousands of corners.</summary>
    private const int LeastGrass = 4;

    /// <summary>A picture with fewer has few pixels: see <see cref="Mesh.Spare"/>.</summary>
    private const int FewLines = 400;

    /// <summary>Clear panes mirror only reflections of at least that size. Smaller ones can't be seen in them, and each pane takes its time.</summary>
    private const int PaneReflections = 128;

    private readonly InstanceBuffer instanceBuffer;

    /// <summary>None where a graphics card begins by itself.</summary>
    private readonly Handover? handover;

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

    private readonly Dictionary<string, ShaderHalf> litHalves = [];
    private readonly ShaderProgram?[] litShaders = new ShaderProgram?[1 << Enum.GetValues<LitSwitches>().Length];

    private float[] distances = new float[256];
    private MeshRenderer[] nearest = new MeshRenderer[256];
    private Instance[] instances = new Instance[256];
    private int round;
    private float coarseLeeway, grassLeeway;
    private ShaderProgram? inUse;
    private bool hasShine = true;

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
        // A graphics card has no trouble with the whole shape.
        var isMidway = !isCoarse && context.IsSoftware && mesh.Midway?.Suffice(nearest, grassLeeway, renderer.LastPlace) == true;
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
            var drawn = isCoarse && material.OutlineWidth == 0 ? part + mesh.Parts.Count : isMidway ? part + 2 * mesh.Parts.Count : part;
            // What reaches down into the clouds stands in no room that it could mirror.
            var probe = Mirrors(material) && !sinks ? ProbeFor(renderer) : null;
            var key = new BatchKey(mesh, drawn, material, isBaked, probe, material.Shading == Shading.Lit ? lampSet : 0, renderer.Flutter, sinks && material.Shading == Shading.Lit, isSunless && material is { Shading: Shading.Lit, IsTwoSided: false, LetsThrough: 0 }, default);
            if (isBaked && IsWorthCutting(renderer, material, nearest))
                AddCut(key, renderer, distance);
            else
                Add(key, renderer, distance);
        }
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

    /// <param name="isGrass">
    /// Grass comes after all else. Where corners are darkened, every single blade would have a dark corner at its foot; and until its
    /// many corners are worked out, the other threads of software drawing are busy with the rest.
    /// </param>
    private void DrawSolid(bool isGrass)
    {
        inUse = null;
        // Large things that have only just begun to move have got new light.
        lightMap.Send();
        gl.Enable(EnableCap.CullFace);
        var next = pictureSize.X * pictureSize.Y >= LeastPixels ? handover : null;
        var least = isGrass ? LeastGrass : LeastRows;
        // What was drawn before the grass is handed on at once.
        var drawn = isGrass ? least : 0;
        for (var i = 0; i < rows.Count; i++)
        {
            // Far grass has the most corners for each pixel. It comes first, while those threads still fill in the sky.
            var first = rows[isGrass && context.IsSoftware ? rows.Count - 1 - i : i];
            var dress = first.Group.Dress;
            if (dress.Material.Shading == Shading.Meadow != isGrass)
                continue;
            var shader = Wear(dress);
            UseCut(shader, dress.Cut);
            var fineness = Vector3.Zero;
            var isSmall = pictureSize.Y < FewLines;
            for (var batch = first; batch != null; batch = batch.Next)
            {
                if ((isGrass || batch == first) && ++drawn > least && next?.TryNext() == true)
                    drawn = 1;
                var shape = context.Use(batch.Key.Mesh);
                if (dress.IsFine && shape.FinenessOf(batch.Key.Part) is var wanted && wanted != fineness)
                    shader.Set("fineness", fineness = wanted);
                if (batch.Chosen.Count > 0)
                    shape.Draw(chosen!, batch.Chosen, instanceBuffer, batch.First, batch.Count);
                else
                    shape.Draw(batch.Key.Part, instanceBuffer, batch.First, batch.Count, isSmall);
            }
        }
        UseCut(null, default);
        foreach (var batch in drawnBatches)
        {
            if (batch.Key.Material.OutlineWidth > 0 && !isGrass)
                DrawOutline(batch);
        }
        gl.Disable(EnableCap.CullFace);
    }

    private void DrawTransparent()
    {
        inUse = null;
        Dress last = default;
        // The nearest stand first; the furthest must be drawn first.
        for (var i = transparent.Count - 1; i >= 0; i--)
        {
            var (renderer, part, material, _) = transparent[i];
            var dress = new Dress(material, IsBaked: false, Mirrors(material) && (material.Shading != Shading.Glass || stage.Quality.ReflectionSide >= PaneReflections) ? ProbeFor(renderer) : null, LampsFor(renderer), Flutter: 0, IsFine: false, Sinks: false, IsSunless: false, Cut: default);
            if (dress != last)
            {
                Blend(material.Shading);
                Wear(dress);
                last = dress;
            }
            context.Use(renderer.Mesh!).Draw(part, instanceBuffer, pieces.Count + i, 1);
        }
    }

    private void Blend(Shading shading)
    {
        if (shading == Shading.Glow)
            gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        else
            gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.One);
    }

    /// <summary>Sets everything up for a material.</summary>
    private ShaderProgram Wear(in Dress dress)
    {
        var (material, isBaked, probe, lampSet, flutter, isFine, sinks, isSunless, cut) = dress;
        if (material.Shading is Shading.Meadow or Shading.Turf)
            return WearMeadow(material);
        var isLit = material.Shading is Shading.Lit or Shading.Glass or Shading.Water;
        var hasLamps = isLit && material.Shading != Shading.Water && (lampSet != 0 || lamps.IsRehearsing);
        var relief = isLit && material.Shading != Shading.Water ? ReliefOf(material) : null;
        var isBare = relief == plain && material.Shading == Shading.Glass;
        // Open scenes need the most shaders. There, one kind does for all lamps, which spares 50 MB.
        var isShaded = hasLamps && (lamps.RehearsesKey || sun != null && throwsLater || lamps.HasKey(lampSet));
        // Few lamps reach what is even. A shader of its own for that would take three megabytes.
        var isEven = !hasShine || material.IsEven && !hasLamps;
        // What has several colours often glows in them, and the few others of that kind can do with the same shader.
        var hasPattern = material.EmissionMap != null || relief == null && material.Shading == Shading.Lit;
        var emission = LightMaths.ToGlow(material.Emission);
        // A shader of its own only for those kinds of which most of a picture is.
        isSunless &= sun != null && !hasPattern && isEven != hasShine;
        var shader = material.Shading == Shading.Water ? WaterShader(probe != null, isMolten: emission != Vector4.Zero, hasRings: rehearsesRings || Rings.Length > 0)
            : !isLit ? PlainShader(material.Shading)
            : LitShader(If(isBaked, LitSwitches.Baked) | If(probe != null, LitSwitches.Mirrors) | If(hasLamps, LitSwitches.Lamps)
                | If(material.Shading == Shading.Glass, LitSwitches.Glass) | If(hasPattern, LitSwitches.Pattern)
                | If(isBare, LitSwitches.Bare) | If(relief != null && !isBare, LitSwitches.Relief) | If(sun != null && material.Shading == Shading.Lit, LitSwitches.Open)
                | If(isFine, LitSwitches.Fine) | If(flutter > 0, LitSwitches.Flutters) | If(isEven, LitSwitches.Even)
                | If(sinks, LitSwitches.Sinks) | If(isSunless, LitSwitches.Sunless) | If(cut != default, LitSwitches.Cut) | If(isShaded, LitSwitches.Shaded));
        if (shader != inUse)
        {
            inUse = shader;
            shader.Use();
            if (shader.Round != round)
            {
                SetView(shader, isBaked && isLit, isShaded);
                if (material.Shading == Shading.Water)
                    SetRings(shader);
            }
        }
        if (material.IsTwoSided || material.IsTransparent && material.Shading != Shading.Glass)
            gl.Disable(EnableCap.CullFace);
        else
            gl.Enable(EnableCap.CullFace);
        Bind(Units.Surface, relief ?? material.Texture);
        shader.Set("textureFit", new Vector4(material.TextureScale, material.TextureOffset.X, material.TextureOffset.Y));
        shader.Set("runsOn", material.RunsOn ? 1f : 0f);
        if (!isLit)
        {
            shader.Set("colour", (Vector4)material.Colour);
            shader.Set("emission", emission);
            shader.Set("isMultiplied", material.Texture is RenderTexture ? 1f : 0f);
            shader.Set("isOnBoard", material.Shading == Shading.Decal || material is { Texture: RenderTexture, IsWindow: false } ? 1f : 0f);
            shader.Set("window", material.IsWindow ? new Vector2(1, eye.IsUpsideDown ? -1 : 1) / pictureSize : Vector2.Zero);
            return shader;
        }
        if (flutter > 0)
            shader.Set("flutter", flutter);
        shader.ChangeDress();
        shader.Set("colour", new Vector4(LightMaths.ToLight(material.Colour), material.Shading == Shading.Lit ? material.LetsThrough : material.Colour.A));
        var smoothness = Math.Clamp(material.Smoothness, 0f, 1f);
        var bumpStrength = material.IsEven ? 0 : material.NormalStrength;
        shader.Set("polish", new Vector4(smoothness, material.Metal, material.HasHighlights && !material.IsEven ? 8 + 60 * smoothness * smoothness : 0, bumpStrength));
        shader.Set("emission", emission);
        if (hasPattern)
            Bind(Units.EmissionMap, material.EmissionMap ?? white);
        if (relief == null)
            Bind(Units.Bumps, material.NormalMap ?? flat);
        if (material.Shading == Shading.Water)
            shader.Set("bumpStrength", bumpStrength);
        if (probe != null)
            UseProbe(shader, probe);
        if (hasLamps)
            lamps.Set(shader, lampSet, eye.Place);
        return shader;
    }

    private ShaderProgram WearMeadow(Material material)
    {
        var name = material.Shading == Shading.Turf ? "turf" : "meadow";
        var shader = Find(name + ".vert", name + ".frag", sun == null ? "" : "OPEN");
        if (shader != inUse)
        {
            inUse = shader;
            shader.Use();
            if (shader.Round != round)
                SetView(shader, isBaked: false, isShaded: false);
            SetTrodden(shader);
        }
        // Blades are seen from both sides.
        if (material.Shading == Shading.Meadow)
            gl.Disable(EnableCap.CullFace);
        else
            gl.Enable(EnableCap.CullFace);
        Bind(Units.Surface, material.Texture);
        shader.Set("textureFit", new Vector4(material.TextureScale, material.TextureOffset.X, material.TextureOffset.Y));
        shader.Set("colour", new Vector4(LightMaths.ToLight(material.Colour), 1));
        return shader;
    }

    /// <summary>Only the places where grass lies down now, and how far from the eye a blade need not ask for them.</summary>
    private void SetTrodden(ShaderProgram shader)
    {
        Span<Vector4> trodden = stackalloc Vector4[stage.Surroundings.Trodden.Length];
        var (count, reach) = (0, 0f);
        foreach (var place in stage.Surroundings.Trodden)
        {
            if (place.W <= 0)
                continue;
            trodden[count++] = place;
            reach = MathF.Max(reach, Vector2.Distance(new(place.X, place.Y), new(eye.Place.X, eye.Place.Z)) + 1 / MathF.Sqrt(place.Z));
        }
        shader.Set("troddenCount", count);
        shader.Set("troddenReach", reach * reach);
        shader.Set("trodden", trodden);
    }

    /// <summary>Tells a shader what stays the same in a whole round. Rows take turns with their shaders, so once is enough.</summary>
    private void SetView(ShaderProgram shader, bool isBaked, bool isShaded)
    {
        shader.Round = round;
        SetEye(shader);
        shader.Set("time", world.Time.Now);
        if (isBaked)
            lightMap.Use(shader);
        if (isShaded)
            Bind(Units.Shadows, shadowMap?.Texture ?? noShadows);
        if (sun != null)
            SetOpenSky(shader);
    }

    private ReadOnlySpan<Vector4> Rings => stage.Ripples.At(world.Time.Now, eye.Place);

    private void SetRings(ShaderProgram shader)
    {
        var rings = Rings;
        shader.Set("ringCount", rings.Length);
        if (rings.Length > 0)
            shader.Set("rings", rings);
    }

    /// <summary>The texture and the bumps of a material in one, when they fit.</summary>
    private Texture? ReliefOf(Material material) => (material.Texture, material.NormalMap) switch
    {
        (null, null) => plain,
        ({ } texture, { } bumps) => texture.WithBumps(bumps),
        _ => null,
    };

    private static LitSwitches If(bool isWanted, LitSwitches one) => isWanted ? one : 0;

    private ShaderProgram LitShader(LitSwitches wanted) => litShaders[(int)wanted] ??= dressValues != null
        ? new HalvedProgram(gl, litHalves, dressValues, "lit.vert", "lit.frag", wanted.ForShader()) : new ShaderProgram(gl, "lit.vert", "lit.frag", wanted.ForShader(), isShared: shared != null);

    /// <summary>
    /// Each takes a megabyte or two. Open scenes have their own for solid things, and so has a picture without shine.
    /// </summary>
    private void ForgetLitShaders(Predicate<LitSwitches> isNeeded)
    {
        inUse = null;
        for (var which = 0; which < litShaders.Length; which++)
        {
            if (isNeeded((LitSwitches)which))
                continue;
            litShaders[which]?.Dispose();
            litShaders[which] = null;
        }
    }

    private void FollowQuality()
    {
        if (hasShine == stage.Quality.HasShine)
            return;
        hasShine = stage.Quality.HasShine;
        ForgetLitShaders(switches => hasShine || switches.HasFlag(LitSwitches.Even));
        context.GiveBackMemory();
    }

    /// <param name="hasRings">Somebody wades somewhere. Otherwise no pixel has to look for them.</param>
    private ShaderProgram WaterShader(bool mirrors, bool isMolten, bool hasRings) =>
        Find("lit.vert", "water.frag", (mirrors, isMolten) switch { (true, true) => "MIRRORS MOLTEN", (true, false) => "MIRRORS", (false, true) => "MOLTEN", _ => "" }
            + (sun == null ? "" : " OPEN") + (hasRings ? " RINGS" : ""));

    private ShaderProgram PlainShader(Shading shading) =>
        Find("plain.vert", "plain.frag", shading switch { Shading.Glow => "GLOW", Shading.Decal => "DECAL", _ => "" });

    private void DrawOutline(Batch batch)
    {
        var (mesh, part, material, _, _, _, _, _, _, _) = batch.Key;
        var shader = Use("shell.vert", "shell.frag");
        inUse = null;
        SetEye(shader);
        shader.Set("width", material.OutlineWidth);
        shader.Set("colour", (Vector4)material.OutlineColour);
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(TriangleFace.Front);
        context.Use(Shells.Of(mesh)).Draw(part, instanceBuffer, batch.First, batch.Count);
        gl.CullFace(TriangleFace.Back);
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
