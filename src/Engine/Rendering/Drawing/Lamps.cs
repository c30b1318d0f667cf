using Velorn.Engine.Rendering.Baking;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The lamps that are not baked, and which of them reach a group of things.</summary>
internal sealed class Lamps
{
    public const int Most = 4;

    private readonly List<Light> all = [];
    private readonly Light?[] chosen = new Light?[Most];
    private readonly Vector4[] places = new Vector4[Most];
    private readonly Vector4[] lights = new Vector4[Most];
    private readonly Vector4[] aims = new Vector4[Most];
    private int count;

    /// <summary>Takes up the lamps that are on and have no part in the light map.</summary>
    public void Gather(Stage stage, LightBake baked)
    {
        all.Clear();
        foreach (var light in stage.Lights)
        {
            if (light.Intensity <= 0 || light.Range <= 0 && light.Kind != LightKind.Directional || light.Colour == Colour.Black)
                continue;
            light.Loose = 1 - baked.PresenceOf(light);
            if (light.Loose > 0)
                all.Add(light);
        }
    }

    public bool Any => all.Count > 0;

    /// <summary>The lamp with real shadows, if any, and the way from the world into its shadow map.</summary>
    public Light? Key { get; set; }

    public Matrix4x4 ToShadow { get; set; }

    /// <summary>The strongest lamp near the eye that can have a shadow map.</summary>
    public Light? FindKey(Vector3 eye, float distance)
    {
        Light? best = null;
        var most = 0f;
        foreach (var light in all)
        {
            if (light.Kind == LightKind.Point || light.Shadows == LightShadows.None)
                continue;
            var away = light.Kind == LightKind.Directional ? 0 : Vector3.Distance(light.Object.Position, eye);
            var strength = LightMaths.Luminance(LightMaths.ToLight(light)) / (1 + away);
            if (away < distance && strength > most)
                (best, most) = (light, strength);
        }
        return best;
    }

    /// <summary>Acts as if a lamp reached everything, so that the shaders for it are ready when one comes.</summary>
    public bool IsRehearsing { get; set; }

    /// <summary>Chooses those that matter most within the box, and tells whether there are any.</summary>
    public bool Choose(in Bounds bounds, int layers, Vector3 eye, int most)
    {
        count = 0;
        Span<float> strengths = stackalloc float[Most];
        most = Math.Clamp(most, 0, Most);
        foreach (var light in all)
        {
            if ((light.Mask & layers) == 0)
                continue;
            var place = light.Object.Position;
            var strength = light.Kind == LightKind.Directional
                ? light.Intensity * light.Loose
                : light.Intensity * light.Loose * LightMaths.Fade(Vector3.DistanceSquared(bounds.Nearest(place), place), light.Range);
            if (strength <= 0.002f || most == 0)
                continue;
            var at = count;
            if (count < most)
                count++;
            else
            {
                at = 0;
                for (var i = 1; i < most; i++)
                    at = strengths[i] < strengths[at] ? i : at;
                if (strengths[at] >= strength)
                    continue;
            }
            strengths[at] = strength;
            chosen[at] = light;
            Fill(at, light, eye);
        }
        return count > 0 || IsRehearsing;
    }

    /// <summary>Gives the shader the chosen ones.</summary>
    public void Set(ShaderProgram shader, Vector3 eye)
    {
        shader.Set("lampCount", count);
        if (count == 0)
            return;
        var key = Key == null ? -1 : chosen.AsSpan(0, count).IndexOf(Key);
        shader.Set("keyLamp", key);
        if (key >= 0)
            shader.Set("toShadow", Matrix4x4.CreateTranslation(eye) * ToShadow);
        shader.Set("lampPlace", places.AsSpan(0, count));
        shader.Set("lampLight", lights.AsSpan(0, count));
        shader.Set("lampAim", aims.AsSpan(0, count));
    }

    private void Fill(int at, Light light, Vector3 eye)
    {
        var aim = light.Object.Forward;
        var (edge, steepness) = LightMaths.Cone(light);
        if (light.Kind == LightKind.Directional)
        {
            // So far away that it comes from one side and does not fade.
            const float far = 1000;
            places[at] = new Vector4(-aim * far, 1e-9f);
        }
        else
        {
            places[at] = new Vector4(light.Object.Position - eye, 1 / (light.Range * light.Range));
        }
        lights[at] = new Vector4(LightMaths.ToLight(light) * light.Loose, edge);
        aims[at] = new Vector4(aim, steepness);
    }
}
