namespace Velorn.Scenes.Christmas;

/// <summary>The evening sky and light of the Christmas level.</summary>
internal static class Dusk
{
    public static void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.SkyLight, air.FogColour, air.FogDensity, air.Exposure) = (Palette.Hex("22305A"), Palette.Hex("41599A"), Palette.Hex("3C4C82"), 0.008f, 0.62f);
        air.Sky = new Material("Blue hour") { Shading = Shading.Sky, Colour = Palette.Hex("10204E"), Emission = Palette.Hex("94607E"), Texture = SkyPictures.Canvas };
        air.Clouds = new CloudSea
        {
            Height = Sky.SeaLevel, Softness = 4, Light = Palette.Hex("B7A2B8"), Shade = Palette.Hex("46537E"),
            Billows = SkyPictures.Billows, Drift = new(1.5f, 0.6f),
        };
        new SceneObject(world, "Dusk") { LocalAngles = new Vector3(32, 150, 0) }.Add<Light>(light =>
        {
            (light.Kind, light.IsFixed, light.Range) = (LightKind.Directional, true, 90);
            (light.Colour, light.Intensity) = (Palette.Hex("8FA8E0"), 0.55f);
        });
    }
}
