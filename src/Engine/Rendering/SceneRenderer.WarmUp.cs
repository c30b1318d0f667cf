using System.Diagnostics;
using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Meshes and textures are sent to the device, and shaders translated, when they are first drawn. That takes moments
/// which a player would feel. So everything in a new scene is sent ahead, while its light is worked out, and each
/// material is drawn once while nobody sees it.
/// </summary>
public sealed partial class SceneRenderer
{
    private static readonly (string Switches, Shading Shading)[] flatThings =
    [
        ("BEAM", Shading.Glow), ("DOT GLOW", Shading.Glow), ("GLOW", Shading.Glow), ("STAR", Shading.Glow),
        ("DOT", Shading.Decal), ("SHADE", Shading.Decal), ("", Shading.Decal),
    ];

    private readonly List<MeshRenderer> examples = [];
    private readonly HashSet<(Material, bool IsBaked, bool IsFine)> shown = [];
    private readonly Stack<MeshRenderer> unsent = [];
    private int sentScene = -1;
    private int warmScene = -1;
    private int warmLampScene = -1;
    private int warmFlatThings;

    /// <summary>Begins with what takes long before the first picture of a scene; null when nothing does.</summary>
    internal Task? Prepare(World scene, Progress? done = null)
    {
        if (sentScene != scene.Stage.SceneCount)
        {
            sentScene = scene.Stage.SceneCount;
            unsent.Clear();
            foreach (var renderer in scene.Stage.Renderers)
                unsent.Push(renderer);
        }
        return lightMap.Begin(scene, done);
    }

    /// <summary>
    /// Sends meshes and textures of a new scene to the device, for about so many milliseconds. Best done while its light
    /// is worked out.
    /// </summary>
    /// <returns>Whether there are more.</returns>
    internal bool SendAhead(int milliseconds)
    {
        if (unsent.Count == 0)
            return false;
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < milliseconds && unsent.TryPop(out var renderer))
        {
            if (renderer.Mesh is not { } mesh)
                continue;
            context.Use(mesh);
            for (var part = 0; part < mesh.Parts.Count; part++)
            {
                if (renderer.MaterialOf(part) is not { } material)
                    continue;
                var relief = material.Shading is Shading.Lit or Shading.Glass ? ReliefOf(material) : null;
                Send(relief ?? material.Texture);
                Send(relief == null ? material.NormalMap : null);
                Send(material.EmissionMap);
            }
        }
        context.ResetState();
        return unsent.Count > 0;
    }

    private void Send(Texture? texture)
    {
        // Those that are drawn and not read have nothing to send yet.
        if (texture?.Pixels != null)
            context.Use(texture);
    }

    private void WarmUp(Picture picture)
    {
        if (!stage.HasLooked || player == null || stage.Renderers.Count == 0)
            return;
        if (warmScene == stage.SceneCount && warmFlatThings == flatThings.Length && (warmLampScene == stage.SceneCount || !lamps.Any))
            return;
        // All of it on one pixel, which the cameras wipe away.
        picture.Use();
        gl.Viewport(0, 0, 1, 1);
        eye = Eye.Of(player);
        if (warmScene != stage.SceneCount)
        {
            warmScene = stage.SceneCount;
            batches.Clear();
            DrawExamples();
            // Making a scene leaves much behind. Left to itself, memory would grow by more than the scene needs.
            GC.Collect();
        }
        else if (warmFlatThings < flatThings.Length)
        {
            // These are soon done one by one; many scenes have none of them at first.
            DrawFlatThing(flatThings[warmFlatThings++]);
        }
        // Many scenes have no lamps that move; the shaders for them can wait until there is one anywhere.
        if (warmLampScene != stage.SceneCount && lamps.Any)
        {
            warmLampScene = stage.SceneCount;
            lamps.IsRehearsing = true;
            DrawExamples();
            lamps.IsRehearsing = false;
        }
    }

    private void DrawExamples()
    {
        Times.Begin("warm-up");
        foreach (var renderer in stage.Renderers)
        {
            for (var part = 0; part < renderer.Mesh?.Parts.Count; part++)
            {
                if (renderer.MaterialOf(part) is { } material && shown.Add((material, lightMap.Holds(renderer), context.Use(renderer.Mesh).FinenessOf(part).X > 0)) && !examples.Contains(renderer))
                    examples.Add(renderer);
            }
        }
        DrawView(examples, withSky: true, height: 1);
        // They would keep the scene from being cleared away when it is left.
        examples.Clear();
        shown.Clear();
    }

    private void DrawFlatThing((string Switches, Shading Shading) kind)
    {
        gl.Enable(EnableCap.Blend);
        SetEye(Use("ribbon.vert", "ribbon.frag", kind.Switches));
        Bind(Units.Surface, white);
        Blend(kind.Shading);
        AddPicture(eye.Place + eye.Forward, eye.Right, eye.Up, Vector4.One);
        ribbons.Draw();
        gl.Disable(EnableCap.Blend);
    }
}
