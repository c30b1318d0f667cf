namespace Velorn.Game.Levels;

/// <summary>The levels of this edition, kept with their scenes.</summary>
public static class LevelList
{
    public static void Add(this World world, Level level, Func<Scene> create) =>
        world.Scenes.Add((int)level.Scene, level.Scene.ToString(), create, about: level);

    /// <summary>The level that is played. A scene that was added without one is a place to try things out.</summary>
    public static Level Active(this SceneManager scenes) => Of(scenes.Active);

    public static IEnumerable<Level> Levels(this SceneManager scenes) => scenes.All.Select(entry => entry.About).OfType<Level>();

    /// <summary>None when this edition lacks it.</summary>
    public static Level? Find(this SceneManager scenes, GameScene scene) =>
        scenes.Find((int)scene) is { } entry ? Of(entry) : null;

    /// <summary>What the end of a level leads to: the nearest one that this edition has.</summary>
    public static Level? After(this SceneManager scenes, Level level)
    {
        for (var next = level.Next; next <= GameScene.Level5; next++)
        {
            if (scenes.Find(next.Value) is { } found)
                return found;
        }
        return null;
    }

    private static Level Of(SceneEntry entry) => entry.About as Level ?? new Level((GameScene)entry.Index, LevelKind.Trial);
}
