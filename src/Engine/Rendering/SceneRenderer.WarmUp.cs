using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Shaders are translated, and meshes and textures sent to the device, when they are first drawn. That takes
/// moments which a player would feel, so everything in a new scene is drawn once while nobody sees it.
/// </summary>
public sealed partial class SceneRenderer
{
    private static readonly (string Switches, Shading Shading)[] flatThings =
    [
        ("BEAM", Shading.Glow), ("DOT GLOW", Shading.Glow), ("GLOW", Shading.Glow), ("STAR", Shading.Glow),
        ("DOT", Shading.Decal), ("SHADE", Shading.Decal), ("", Shading.Decal),
    ];

    private readonly List<MeshRenderer> everything = [];
    private int warmScene = -1;
    private int warmLampScene = -1;
    private int warmFlatThings;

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
            DrawEverything();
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
            DrawEverything();
            lamps.IsRehearsing = false;
        }
    }

    private void DrawEverything()
    {
        Times.Begin("warm-up");
        everything.Clear();
        everything.AddRange(stage.Renderers);
        DrawView(everything, withSky: true, height: 1);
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
