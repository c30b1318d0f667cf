namespace Velorn.Scenes.Level3;

/// <summary>Five hops from roof to roof, for the joy of it.</summary>
internal static class Roofs
{
    public static void Build(SceneObject level, Vector3 at)
    {
        var room = level.Group("Roofs", at);
        room.Start(new(0, 0, 0));
        Skyline.House(room, "First roof", default, new(12, 12));
    }
}
