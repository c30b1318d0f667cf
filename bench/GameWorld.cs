namespace Velorn.Bench;

/// <summary>The game without a picture, for what its things cost beside drawing.</summary>
internal static class GameWorld
{
    /// <summary>Opens a scene and lets so many frames pass, until all in it has settled.</summary>
    public static World Open(Scene scene, int frames)
    {
        var world = new World();
        GameContent.AddTo(world);
        world.Scenes.Add("Bench", () => scene);
        world.Scenes.Load("Bench");
        for (var i = 0; i < frames; i++)
            world.Advance(1 / 60f);
        return world;
    }
}
