using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>The open sky: sharp sunlight with shadows over hundreds of metres, and the clouds below.</summary>
public sealed partial class SceneRenderer
{
    /// <summary>The scene's sun, if it casts sharp shadows.</summary>
    private Light? sun;

    private SunShadows? sunShadows;

    private void DrawSunShadows()
    {
        sun = stage.Lights.Find(static light => light is { Kind: LightKind.Directional, IsSharp: true });
        if (sun == null)
        {
            sunShadows?.Dispose();
            sunShadows = null;
        }
        if (sun == null || player == null)
            return;
        Times.Begin("sun");
        if (sunShadows?.Side != stage.Quality.ShadowSide)
        {
            sunShadows?.Dispose();
            sunShadows = new SunShadows(gl, stage.Quality.ShadowSide);
        }
        sunShadows.Update(context, stage, sun, player.Object.Position, MathF.Max(sun.Range, stage.Quality.ShadowDistance), Find("depth.vert", "depth.frag"));
    }

    private void SetOpenSky(ShaderProgram shader)
    {
        SetSun(shader);
        SetClouds(shader);
        shader.Set("looks", 1);
        sunShadows!.Set(shader, eye.Place);
        Bind(Units.SunShadows, sunShadows.Texture);
    }

    private void SetSun(ShaderProgram shader)
    {
        shader.Set("sunLight", sun == null ? Vector3.Zero : LightMaths.ToLight(sun));
        shader.Set("sunWay", sun == null ? Vector3.UnitY : -sun.Object.Forward);
    }

    /// <summary>Whether a thing reaches into the sea of clouds. Only those are drawn with what is seen of it beside them.</summary>
    private bool Sinks(MeshRenderer renderer) =>
        sun != null && stage.Surroundings.Clouds is { } clouds && renderer.LastBounds.Min.Y < clouds.Height;

    private void SetClouds(ShaderProgram shader)
    {
        var clouds = stage.Surroundings.Clouds;
        shader.Set("cloudLight", clouds == null ? Vector3.Zero : LightMaths.ToLight(clouds.Light));
        shader.Set("cloudShade", clouds == null ? Vector3.Zero : LightMaths.ToLight(clouds.Shade));
        // Seen from the eye: where the crests are, how deep the hollows, and what a metre of cloud swallows.
        shader.Set("cloudPlace", clouds == null ? Vector4.Zero : new Vector4(clouds.Height - eye.Place.Y, clouds.Depth, 1.4427f / clouds.Softness, 1 / clouds.Size));
        if (clouds == null)
            return;
        Bind(Units.Billows, clouds.Billows);
        var moved = new Vector2(eye.Place.X, eye.Place.Z) - clouds.Drift * world.Time.Now;
        shader.Set("cloudOffset", new Vector2(moved.X / clouds.Size % 1, moved.Y / clouds.Size % 1));
    }
}
