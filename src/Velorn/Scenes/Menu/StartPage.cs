namespace Velorn.Scenes.Menu;

/// <summary>What the menu's few buttons do.</summary>
public sealed class StartPage : Component
{
    private const int FirstLevel = 2;

    public void NewGame()
    {
        foreach (var owned in (ReadOnlySpan<string>)["Has_Gun", "Has_JetPack", "Has_BlowTorch", "SoulEffectsActive"])
            VelornSave.SaveKey(owned, "No", true);
        VelornSave.SaveKey("NewGame", "Yes", true);
        VelornSave.SaveKey("Last_Checkpoint", "Start", true);
        VelornSave.SaveKey("Current_Level", 1, true);
        if (MenuController.GetInstance() is { } menu)
            menu.m_isLaunchingNewGame = true;
        World.Scenes.LoadInBackground(FirstLevel);
    }

    public void Resume()
    {
        if (CanResume())
            World.Scenes.LoadInBackground(SavedScene());
    }

    public void Quit() => World.Quit();

    /// <summary>There is a saved game, and its chapter is part of this edition.</summary>
    public static bool CanResume() =>
        VelornSave.HasKey("Last_Checkpoint") && SavedScene() is var saved && saved >= FirstLevel && saved < World.Current.Scenes.All.Count;

    private static int SavedScene() => VelornSave.GetInt("Current_Level", 0, true) + 1;
}
