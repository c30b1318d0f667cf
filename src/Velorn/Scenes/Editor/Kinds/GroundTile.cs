namespace Velorn.Scenes.Editor.Kinds;

/// <summary>Floor for one storey and ceiling for the one below, where it gives light.</summary>
internal static class GroundTile
{
    public const float Thickness = 0.28f, Side = 4;

    public static readonly Placeable Kind = new("Ground_4x4", "Ground", Family.Ground, BuildToolsController.ObjectCategory.Structures, new(Side, Thickness, Side), Build)
    {
        Tolerates = Family.All & ~(Family.Ground | Family.Cube),
        Cell = new(Side),
        IsPainted = true,
    };

    private static void Build(SceneObject tile)
    {
        const float Half = Side / 2;
        tile.Block("Floor", new(-Half, -Thickness / 2, -Half), new(Half, Thickness / 2, Half), Palette.PaleFloor, 0.01f);
        if (tile.Position.Y > 1)
            Lamps.Strip(tile, new(0, -Thickness / 2 - 0.03f, 0), 1.6f, intensity: 0.8f, range: 7);
    }
}
