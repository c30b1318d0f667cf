namespace Velorn.Scenes.Level4;

/// <summary>A light that swells and fades slowly, so that it is noticed from the other end of a hall.</summary>
internal sealed class Glint : Component
{
    private const float Period = 3.2f;

    private Light light = null!;
    private LensFlare flare = null!;
    private float age;

    public static void Build(SceneObject place, Colour colour)
    {
        var light = place.Shine(default, colour, 0, 3, 0.2f);
        light.IsFixed = false;
        var flare = place.Add<LensFlare>(made => made.Colour = colour);
        place.Add<Glint>(made => (made.light, made.flare) = (light, flare));
    }

    protected override void OnFrame()
    {
        age += Time.Delta;
        var share = 0.5f - 0.5f * MathF.Cos(MathF.Tau * age / Period);
        light.Intensity = float.Lerp(0.8f, 3, share);
        flare.Brightness = float.Lerp(0.2f, 0.6f, share);
    }
}
