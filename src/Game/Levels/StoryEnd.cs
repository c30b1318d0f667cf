namespace Velorn.Game.Levels;

/// <summary>The two endings of the story. Each starts a new round without any equipment.</summary>
internal static class StoryEnd
{
    /// <summary>The player has seen an ending.</summary>
    public static bool IsKnown => GameProgress.HasFinished.IsSet || GameProgress.HasFinishedChapter4.Value;

    /// <summary>The choice of chapters would give nothing away.</summary>
    public static bool MayBeTold => IsKnown || Session.IsDeveloping;

    /// <summary>The player has seen one of the two.</summary>
    public static bool OneIsLeft => GameProgress.HasSeenLoopEnding.Value != GameProgress.HasSeenTreeEnding.Value && World.Current.Scenes.Has(GameScene.Level5);

    /// <summary>The loop ending: chapter 1 begins again.</summary>
    public static void Loop(World world)
    {
        BeginNextRound(world, "Loop");
        GameProgress.Checkpoint.Value = Journey.StartCheckpoint;
        // In a new round, things shown once per game are shown again.
        VelornSave.DeleteAllKinePlayedKeys();
        world.Scenes.Load(GameScene.Level1);
    }

    /// <summary>Whoever has played a single chapter knows how the story ends, and has not been through it.</summary>
    public static void MarkFinished()
    {
        if (!Session.IsSingleChapter)
            GameProgress.HasFinished.Value = true;
    }

    /// <summary>The other ending: there is no game to continue, unless one waits that was left for this way.</summary>
    public static void Tree(World world)
    {
        MarkFinished();
        GameProgress.Level.Forget();
        GameProgress.Checkpoint.Forget();
        GameProgress.HasSeenTreeEnding.Value = true;
        BeginNextRound(world, "Tree");
        WaitingJourney.Resume();
    }

    public static void ReturnToMenu(World world)
    {
        if (IMenu.Current is { } menu)
            menu.ReturnToMainMenu();
        else
            world.Scenes.Load(GameScene.Menu);
    }

    private static void BeginNextRound(World world, string choice)
    {
        GameProgress.IsNewGame.Value = true;
        IMenu.Current?.BeginNextRound();
        StoryStart.LayDownEquipment();
        var completions = GameProgress.Round.Value;
        world.Analytics.Send("Game Finished",
            ("Choice", choice),
            ("Total Seconds", GameProgress.Seconds.Value),
            ("Total Deaths", GameProgress.Deaths.Value),
            ("Total Completions", completions));
        StoryStart.ForgetTimes();
        // The short way to the other ending still belongs to the journey before it, unless another one is under way.
        if (!GameProgress.IsShortWay.Value || WaitingJourney.Exists)
            GameProgress.Round.Value = completions + 1;
    }
}
