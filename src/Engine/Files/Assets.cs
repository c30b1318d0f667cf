namespace Velorn.Engine.Files;

/// <summary>The files that come with the program: sounds, models, texts.</summary>
public static class Assets
{
    /// <summary>Beside the program, unless a test names another folder.</summary>
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "Assets");

    public static string PathOf(string relativePath) => Path.Combine(Folder, relativePath);
}
