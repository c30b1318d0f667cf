namespace Velorn.Scenes.Menu;

/// <summary>What the menu's few buttons do.</summary>
public sealed class StartPage : Component
{
    private const int FirstLevel = 2;

    private static MenuController FrontEnd => MenuController.GetInstance()!;

    public void NewGame()
    {
        foreach (var owned in (ReadOnlySpan<string>)["Has_Gun", "Has_JetPack", "Has_BlowTorch", "SoulEffectsActive"])
            VelornSave.SaveKey(owned, "No", true);
        VelornSave.SaveKey("NewGame", "Yes", true);
        VelornSave.SaveKey("Last_Checkpoint", "Start", true);
        VelornSave.SaveKey("Current_Level", 1, true);
        FrontEnd.m_isLaunchingNewGame = true;
        FrontEnd.AsynchronousLoad(FirstLevel);
    }

    public void Resume() => FrontEnd.AsynchronousLoad(SavedScene());

    public void Quit() => World.Quit();

    /// <summary>There is a saved game, and its chapter is part of this edition.</summary>
    public static bool CanResume() =>
        VelornSave.HasKey("Last_Checkpoint") && SavedScene() is var saved && saved >= FirstLevel && saved < World.Current.Scenes.All.Count;

    private static int SavedScene() => VelornSave.GetInt("Current_Level", 0, true) + 1;
}
