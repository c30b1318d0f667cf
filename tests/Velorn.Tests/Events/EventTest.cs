using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>
/// A player in the middle of the story goes from the menu into an event and comes back. The story must not notice.
/// </summary>
public abstract class EventTest : GameTest
{
    /// <summary>What an event earns, and what counts all play.</summary>
    private static bool IsEarned(string key) => key is "TimeElapsedPlaying" or "8_Deaths" or "9_Deaths" or "11_Deaths" || Achievements.IsKnown(key);

    private readonly OrderedDictionary<string, string> story;
    private readonly string[] shown;
    private readonly List<int> objects = [];
    private readonly Film? film;
    private int frames;

    private protected EventTest()
    {
        GameContent.AddTo(World);
        Robot = new Robot(World);
        World.Scenes.Load(GameScene.Boot);
        Pass(1);
        Robot.Press(Key.Return);
        PassUntil(() => World.Scenes.Active.Name == "Menu", 20);
        Pass(2);
        Menu = MenuController.GetInstance()!;
        World.Scenes.Load(GameScene.Level1);
        Pass(2);
        GoToMenu();
        GameProgress.Level.Value = 3;
        GameProgress.Checkpoint.Value = "Room2";
        GameProgress.HasJetPack.Value = true;
        VelornSave.SaveKey("Current_Health", 42f, true);
        Pass(1);
        story = ReadSave();
        shown = ShownByHud();
        film = Film.IfWanted(World, Robot);
    }

    private protected Robot Robot { get; }

    protected MenuController Menu { get; }

    protected static Controls? Player => Controls.Instance;

    /// <summary>Lets a player play for so long. Pages that come between two rounds are closed.</summary>
    /// <param name="mayGrow">How many more things there may be at the end than after a minute.</param>
    protected void PlayFor(int minutes, Func<bool> canPlay, Action play, float mayGrow = 1.2f)
    {
        // Pictures take their time, and one minute shows all there is.
        minutes = film == null ? minutes : 1;
        var start = World.Time.RealNow;
        float Played() => World.Time.RealNow - start;
        while (Played() < minutes * 60)
        {
            if (Played() >= objects.Count * 60)
                objects.Add(World.All<Component>(includeInactive: true).Count());
            if (canPlay())
            {
                play();
                continue;
            }
            PassFrames(1);
            if (++frames % 120 == 0 && Menu.m_uiContext is not (MenuController.UIContext.NONE or MenuController.UIContext.LOADING))
                Menu.SelectAppropriateCancelAction();
        }
        Report("Objects each minute: " + string.Join(' ', objects));
        Assert.InRange(objects[^1], 0, objects[Math.Min(1, objects.Count - 1)] * mayGrow);
    }

    protected static void Report(string line) => TestContext.Current.TestOutputHelper?.WriteLine(line);

    protected void LeaveAndFindTheStoryAsItWas()
    {
        GoToMenu();
        Assert.Empty(ShownByHud().Except(shown));
        var now = ReadSave();
        Assert.Empty(story.Keys.Union(now.Keys).Where(key => !IsEarned(key) && story.GetValueOrDefault(key) != now.GetValueOrDefault(key))
            .Select(key => $"{key}: {story.GetValueOrDefault(key)} -> {now.GetValueOrDefault(key)}"));
    }

    private void GoToMenu()
    {
        Menu.ReturnToMainMenu();
        PassUntil(() => World.Scenes.Active.Name == "Menu", 20);
        Pass(1);
    }

    /// <summary>All that is visible of the HUD, which stays from level to level. What was achieved may be told afterwards.</summary>
    private string[] ShownByHud()
    {
        var hud = InGameUIManager.Instance;
        return [.. World.All<Widget>().Where(one => one.Object.Root == hud.Object.Root && !one.Object.IsWithin(hud.achievementCard.card) && one is { Enabled: true, Alpha: > 0 }).Select(one => one.Object.Path)];
    }

    private OrderedDictionary<string, string> ReadSave()
    {
        VelornSave.FinishWriting();
        return StringDocument.ReadFile(Path.Combine(DataFolder, "VelornSave.dat"));
    }

    public override void Dispose()
    {
        film?.Dispose();
        base.Dispose();
    }
}
