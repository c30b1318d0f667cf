namespace Velorn.Scenes.Level3;

/// <summary>
/// The city north of the track, which the train passes at the chapter's end: rows of dark houses in which some windows are still
/// lit. Only a backdrop, without baked light.
/// </summary>
internal static class FarCity
{
    private const float Storey = 3.4f, Between = 2.3f, Foot = -70;

    /// <summary>The rows of houses: how far from the track, how high their roofs are at least, and how wide the houses are.</summary>
    private static readonly (float Away, float Low, float Wide)[] rows = [(34, -9, 9), (62, -2, 12), (104, 9, 16)];

    /// <summary>Against the black sky, the nearer ones darker.</summary>
    private static readonly Material[] walls = [Wall("Near houses", "0B1317"), Wall("Houses", "101B21"), Wall("Far houses", "16252C")];

    private static readonly Material lit = new("Lit windows") { Shading = Shading.Unlit, Colour = Palette.Hex("E09A48") * 1.3f };

    /// <param name="from">Where the first houses stand, on the track.</param>
    /// <param name="length">Of the track beside them.</param>
    public static void Build(SceneObject parent, Vector3 from, float length)
    {
        var city = parent.Group("Far city", from);
        var windows = new MeshBuilder();
        foreach (var (row, (away, low, wide)) in rows.Index())
        {
            var houses = new MeshBuilder();
            var number = 0;
            for (var x = 0f; x < length + away; x += wide * 1.35f)
            {
                float Chance(int of) => TileNoise.Hash(number, row, of);
                number++;
                var size = new Vector2(wide * (0.7f + 0.5f * Chance(1)), wide * 0.8f);
                var top = low + 15 * Chance(2) * Chance(2);
                var at = new Vector3(x + 3 * Chance(3), top, away + 9 * Chance(4));
                houses.Box(at with { Y = (top + Foot) / 2 }, new(size.X, top - Foot, size.Y));
                for (var y = top - 2; y > top - 12 * Storey; y -= Storey)
                {
                    for (var along = 1.2f - size.X / 2; along < size.X / 2 - 0.8f; along += Between)
                    {
                        if (TileNoise.Hash(number * 40 + (int)(top - y), (int)(along * 10), row + 7) < 0.24f)
                            windows.Add(Shapes.Panel(0.7f, 1.7f), new(at.X + along, y, at.Z - size.Y / 2 - 0.06f));
                    }
                }
            }
            city.Fine("Houses", houses.Build("Far city", isMeasured: false), [walls[row]]);
        }
        city.Fine("Windows", windows.Build("Far city's windows", isMeasured: false), [lit]);
    }

    private static Material Wall(string name, string colour) => new(name) { Shading = Shading.Unlit, Colour = Palette.Hex(colour) };
}
