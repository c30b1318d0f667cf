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

    private void WarmUp(Picture picture)
    {
        if (warmScene == stage.SceneCount || !stage.HasLooked || cameras.Count == 0)
            return;
        warmScene = stage.SceneCount;
        batches.Clear();
        everything.Clear();
        everything.AddRange(stage.Renderers);
        if (everything.Count == 0)
            return;
        Times.Begin("warm-up");
        picture.Use();
        // All of it on one pixel, which the cameras wipe away.
        gl.Viewport(0, 0, 1, 1);
        eye = Eye.Of(cameras[0]);
        DrawView(everything, withSky: true);
        lamps.IsRehearsing = true;
        DrawView(everything, withSky: false);
        lamps.IsRehearsing = false;
        gl.Enable(Silk.NET.OpenGL.EnableCap.Blend);
        foreach (var (switches, shading) in flatThings)
        {
            SetEye(Use("ribbon.vert", "ribbon.frag", switches));
            Bind(Units.Surface, white);
            Blend(shading);
            AddPicture(eye.Place + eye.Forward, eye.Right, eye.Up, Vector4.One);
            ribbons.Draw();
        }
        gl.Disable(Silk.NET.OpenGL.EnableCap.Blend);
    }
}
