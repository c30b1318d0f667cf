namespace Velorn.Scenes.Editor.Kinds;

/// <summary>A cube. It needs free space around it.</summary>
internal static class Cube
{
    public static readonly Placeable Kind = new("Bloc", Family.Cube, BuildToolsController.ObjectCategory.Activables, new(Cubes.Edge), Build)
    {
        Height = 0.49f * GroundTile.Thickness + Cubes.Edge / 2,
    };

    private static void Build(SceneObject place) => Cubes.Build(place, new(0, -Cubes.Edge / 2, 0));
}
