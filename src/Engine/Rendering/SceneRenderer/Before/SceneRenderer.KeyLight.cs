using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// One moving light casts real shadows: the strongest spot or sun near the camera. Fixed lights have
/// theirs in the light map.
/// </summary>
public sealed partial class SceneRenderer
{
    private readonly List<MeshRenderer> seenByKey = [];
    private ShadowMap? shadowMap;

    /// <summary>The shaders need a shadow map, even if it is not used.</summary>
    private readonly uint noShadows;

    private void DrawShadowMap()
    {
        lamps.Key = null;
        if (player == null || stage.Quality.ShadowDistance <= 0)
            return;
        var at = player.Object.Position;
        if (lamps.FindKey(at, stage.Quality.ShadowDistance) is not { } key)
            return;
        Times.Begin("shadows");
        if (shadowMap?.Side != stage.Quality.ShadowSide)
        {
            shadowMap?.Dispose();
            shadowMap = new ShadowMap(gl, stage.Quality.ShadowSide);
        }
        var toPicture = ShadowMap.Look(key, at, stage.Quality.ShadowDistance);
        (lamps.Key, lamps.ToShadow) = (key, toPicture);
        eye = new Eye { ToPicture = toPicture, Place = key.Object.Position, Mask = key.Mask };
        seenByKey.Clear();
        stage.Gather(toPicture, eye.Place, key.Mask, 0.02f, seenByKey);
        for (var i = seenByKey.Count - 1; i >= 0; i--)
        {
            if (!seenByKey[i].CastsShadows)
                seenByKey.RemoveAt(i);
        }
        Sort(seenByKey);
        shadowMap.Use();
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(2, 4);
        var shader = Use("depth.vert", "depth.frag");
        shader.Set("toPicture", toPicture);
        foreach (var batch in drawnBatches)
            context.Use(batch.Key.Mesh).Draw(batch.Key.Part, instanceBuffer, batch.First, batch.Count);
        gl.Disable(EnableCap.PolygonOffsetFill);
    }
}
