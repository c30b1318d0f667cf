namespace Velorn.Scenes.Menu;

/// <summary>What the menu's few buttons do.</summary>
public sealed class StartPage : Component
{
    private static MenuController FrontEnd => MenuController.GetInstance()!;

    public void NewGame()
    {
        foreach (var owned in (ReadOnlySpan<string>)["Has_Gun", "Has_JetPack", "Has_BlowTorch", "SoulEffectsActive"])
            VelornSave.SaveKey(owned, "No", true);
        VelornSave.SaveKey("NewGame", "Yes", true);
        VelornSave.SaveKey("Last_Checkpoint", "Start", true);
        VelornSave.SaveKey("Current_Level", 1, true);
        FrontEnd.m_isLaunchingNewGame = true;
        FrontEnd.AsynchronousLoad((int)GameScene.Level1);
    }

    public void Resume() => FrontEnd.AsynchronousLoad((int)SavedScene());

    public void Quit() => World.Quit();

    /// <summary>There is a saved game, and its chapter is part of this edition.</summary>
    public static bool CanResume() =>
        VelornSave.HasKey("Last_Checkpoint") && SavedScene() >= GameScene.Level1 && World.Current.Scenes.Has(SavedScene());

    private static GameScene SavedScene() => GameScenes.OfLevel(VelornSave.GetInt("Current_Level", 0, true));
}
