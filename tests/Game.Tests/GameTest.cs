namespace Velorn.Game.Tests;

/// <summary>
/// A game world without a window, in a data folder of its own. The objects that the whole game expects can be
/// made from templates, and one <see cref="Utils"/> stands in the scene. A test that meant no errors fails on them.
/// </summary>
public abstract class GameTest : IDisposable
{
    protected const float Frame = 1f / 60;

    protected GameTest()
    {
        DataFolder = Directory.CreateTempSubdirectory("velorn-test-").FullName;
        Environment.SetEnvironmentVariable("VELORN_DATA", DataFolder);
        Log.Clear();
        if (Texts.Length > 0)
            WriteTexts();
        World = new World();
        World.Templates.Add("Templates/System/InputActionsSingleton", made =>
        {
            made.Add<DeviceFollower>();
            made.Add<SaveView>();
            made.Add<InputActionsSingleton>();
        });
        AddTemplate<MusicManager>("Templates/System/MusicManager");
        World.Templates.Add(HudTemplate.Path, HudTemplate.Build);
        new SceneObject("Utils").Add<Utils>();
        // No season, whenever the tests run.
        Seasons.today = () => new DateTime(2026, 6, 15);
        // Nobody has been here before.
        Profile.Begin([]);
    }

    private readonly string assets = Assets.Folder;

    protected World World { get; }

    protected string DataFolder { get; }

    /// <summary>The game's texts, for tests that need some.</summary>
    protected virtual string Texts => "";

    /// <summary>Set by a test that provokes errors.</summary>
    protected bool ExpectsErrors { get; set; }

    protected InputFeed Input => World.Input.Feed;

    /// <summary>Lets time pass, in frames of a sixtieth of a second.</summary>
    protected void Pass(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= Frame)
            World.Advance(MathF.Min(left, Frame));
    }

    protected void PassFrames(int count)
    {
        for (var i = 0; i < count; i++)
            World.Advance(Frame);
    }

    /// <summary>Lets time pass until something is so, and fails when it takes too long.</summary>
    protected void PassUntil(Func<bool> hasCome, float longest = 8)
    {
        for (var waited = 0f; !hasCome(); waited += Frame)
        {
            Assert.True(waited < longest, "It does not come");
            World.Advance(Frame);
        }
    }

    protected void AddTemplate<T>(string path, Action<T>? setup = null) where T : Component, new() =>
        World.Templates.Add(path, made => made.Add(setup));

    private void WriteTexts()
    {
        Assets.Folder = DataFolder;
        Directory.CreateDirectory(Path.Combine(DataFolder, "Texts"));
        File.WriteAllText(Path.Combine(DataFolder, "Texts", "English.txt"), Texts);
    }

    public virtual void Dispose()
    {
        var errors = Log.Recent.Where(line => line.Level == LogLevel.Error).ToArray();
        World.Dispose();
        Assets.Folder = assets;
        InitialStatics.Restore();
        Directory.Delete(DataFolder, recursive: true);
        GC.SuppressFinalize(this);
        if (!ExpectsErrors)
            Assert.Empty(errors);
    }
}
