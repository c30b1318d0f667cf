namespace Velorn.Scenes.Editor.Kinds;

/// <summary>To be carried to plates. It asks for room: nothing may stand in it.</summary>
internal static class Cube
{
    public static readonly Placeable Kind = new("Bloc", Family.Cube, BuildToolsController.ObjectCategory.Activables, new(Cubes.Edge), Build)
    {
        Height = 0.49f * GroundTile.Thickness + Cubes.Edge / 2,
    };

    private static void Build(SceneObject place) => Cubes.Build(place, new(0, -Cubes.Edge / 2, 0));
}
