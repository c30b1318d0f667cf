namespace Velorn.Game.Levels;

/// <summary>Finding the levels of this edition. They are stored with their scenes.</summary>
public static class LevelList
{
    public static void Add(this World world, Level level, Func<Scene> create) =>
        world.Scenes.Add((int)level.Scene, level.Scene.ToString(), create, about: level);

    /// <summary>The current level. A scene added without a level counts as a trial.</summary>
    public static Level Active(this SceneManager scenes) => Of(scenes.Active);

    public static IEnumerable<Level> Levels(this SceneManager scenes) => scenes.All.Select(entry => entry.About).OfType<Level>();

    /// <summary>Null when this edition lacks it.</summary>
    public static Level? Find(this SceneManager scenes, GameScene scene) =>
        scenes.Find((int)scene) is { } entry ? Of(entry) : null;

    /// <summary>The level after this one: the nearest that this edition has.</summary>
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
