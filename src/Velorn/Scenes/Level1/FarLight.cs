namespace Velorn.Scenes.Level1;

/// <summary>
/// Narrow slits in a wall, behind frosted glass: the lodestar is somewhere over there, and draws bars of light across
/// the floor.
/// </summary>
internal static class FarLight
{
    public const float Bottom = 1.15f, Height = 1.4f, Width = 0.2f, Apart = 0.62f;

    private static readonly Material frosted = new("Frosted")
    {
        Colour = Palette.Hex("202020"),
        Emission = Palette.Hex("FF9A44") * 1.3f,
        EmissionMap = Surfaces.Make("Frosted", (u, v) => new SurfacePoint(0.62f + 0.5f * TileNoise.Cloud(u, v, 3, 4, 5), 0, 1), 128).Colour,
        TextureScale = new(0.7f),
        HasReflections = false,
    };

    /// <summary>Where the slits stand, around the middle of a group.</summary>
    public static IEnumerable<float> Places(float middle, int count = 3)
    {
        for (var i = 0; i < count; i++)
            yield return middle + (i - (count - 1) / 2f) * Apart;
    }

    /// <summary>What is behind them. The place lies on the floor at the wall's middle; the room is along the z axis.</summary>
    /// <param name="aside">How far the bars are drawn to the right on their way down.</param>
    public static void Build(SceneObject room, Vector3 at, float yaw, int count = 3, float aside = 0.7f, float intensity = 20)
    {
        var behind = room.Group("Far light", at, yaw);
        var size = new Vector2((count - 1) * Apart + Width + 0.1f, Height + 0.1f);
        behind.Fine("Pane", Shapes.Panel(size.X, size.Y), [frosted], new(0, Bottom + Height / 2, -0.12f), new(0, 180, 0));
        behind.Beam(new(-aside, 4.6f, -2.6f), new(aside * 0.3f, 0.1f, 1.3f), Palette.AmberLight, intensity, 12, 44, 0.04f);
    }
}
