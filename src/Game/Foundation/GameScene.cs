namespace Velorn.Game.Foundation;

/// <summary>
/// The game's scenes, by build index. Saves store level numbers (index - 1) and code uses the names, so neither
/// may change.
/// </summary>
public enum GameScene
{
    Boot, Menu, Level1, Level2, Level3, Level4, Level5, TreeEnding, Bonus, Halloween, Christmas, LevelEditor,
    Endless,

    // For trying out devices; not part of the game.
    DeviceYard = 100,
    MovementCourse,
}

/// <summary>Scene manager lookups by <see cref="GameScene"/>.</summary>
public static class GameScenes
{
    public static void Add(this SceneManager scenes, GameScene scene, Func<Scene> create) =>
        scenes.Add((int)scene, scene.ToString(), create);

    /// <summary>This edition contains it.</summary>
    public static bool Has(this SceneManager scenes, GameScene scene) => scenes.Has((int)scene);

    public static bool IsIn(this SceneManager scenes, GameScene scene) => scenes.Active.Index == (int)scene;

    public static SceneLoad Load(this SceneManager scenes, GameScene scene) => scenes.Load((int)scene);

    public static GameScene OfLevel(int level) => (GameScene)(level + 1);
}
