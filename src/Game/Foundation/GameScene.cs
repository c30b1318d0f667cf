namespace Velorn.Game.Foundation;

/// <summary>
/// The game's scenes, each at its own place, whether it is built yet or not. Saves count levels by these places
/// (a level's number is one less), and code knows scenes by these names, so neither may change.
/// </summary>
public enum GameScene
{
    Boot, Menu, Level1, Level2, Level3, Level4, Level5, TreeEnding, Bonus, Halloween, Christmas, LevelEditor,
    Endless,

    // Beside the game, to try things out.
    DeviceYard = 100,
    MovementCourse,
}

/// <summary>The scene manager, asked by the game's own places.</summary>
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
