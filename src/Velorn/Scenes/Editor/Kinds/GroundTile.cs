namespace Velorn.Scenes.Editor.Kinds;

/// <summary>A floor tile, which is also the ceiling of the floor below, with a lamp.</summary>
internal static class GroundTile
{
    public const float Thickness = 0.28f, Side = 4;

    /// <summary>What lies side by side overlaps by so much: fewer dark pixels of its ends show along the joints.</summary>
    public const float Overlap = 0.001f;

    public static readonly Placeable Kind = new("Ground_4x4", Family.Ground, BuildToolsController.ObjectCategory.Structures, new(Side, Thickness, Side), Build)
    {
        Tolerates = Family.All & ~(Family.Ground | Family.Cube),
        Cell = new(Side),
        IsPainted = true,
    };

    private static void Build(SceneObject tile)
    {
        const float Half = Side / 2 + Overlap;
        tile.Block("Floor", new(-Half, -Thickness / 2, -Half), new(Half, Thickness / 2, Half), Palette.PaleFloor, 0);
        // Nothing can be built below the lowest floor.
        if (tile.Position.Y <= 1)
            return;
        tile.Detail("Ceiling", Shapes.Box(2 * Half, 0.01f, 2 * Half), Palette.DarkTeal, new(0, -Thickness / 2, 0));
        AddLamp(tile);
    }

    /// <summary>A warm pane in the ceiling.</summary>
    private static void AddLamp(SceneObject tile)
    {
        const float Wide = 1.1f, Under = -Thickness / 2;
        tile.Detail("Frame", Shapes.BevelledBox(Wide + 0.14f, 0.06f, Wide + 0.14f, 0.015f), Palette.Casing, new(0, Under - 0.01f, 0));
        tile.Detail("Pane", Shapes.Box(Wide, 0.02f, Wide), Palette.SoftAmber, new(0, Under - 0.04f, 0));
        tile.Shine(new(0, Under - 0.3f, 0), Palette.AmberLight, 0.8f, 5.4f, Wide / 2);
    }
}
