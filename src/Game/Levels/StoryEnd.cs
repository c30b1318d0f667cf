namespace Velorn.Game.Levels;

/// <summary>The two ends of the story. Each begins another round, in which nothing is owned yet.</summary>
internal static class StoryEnd
{
    private const int Chapters = 5;

    /// <summary>The story closes in on itself: chapter 1 begins again.</summary>
    public static void Loop(World world)
    {
        BeginNextRound(world, "Loop");
        GameProgress.Checkpoint.Value = Journey.StartCheckpoint;
        // A new round shows again what was shown once a game.
        VelornSave.DeleteAllKinePlayedKeys();
        world.Scenes.Load(GameScene.Level1);
    }

    /// <summary>Nothing is left to go on with.</summary>
    public static void Tree(World world)
    {
        GameProgress.HasFinished.Value = true;
        GameProgress.Level.Forget();
        GameProgress.Checkpoint.Forget();
        GameProgress.HasSeenTreeEnding.Value = true;
        BeginNextRound(world, "Tree");
    }

    private static void BeginNextRound(World world, string choice)
    {
        GameProgress.IsNewGame.Value = true;
        if (MenuController.GetInstance() is { } frontEnd)
        {
            frontEnd.m_isLaunchingNewGame = true;
            frontEnd.SetIsInChapterMode(false);
        }
        GameProgress.HasBlowTorch.Value = GameProgress.HasSoulEffects.Value = GameProgress.HasTaser.Value = GameProgress.HasJetPack.Value = false;
        var completions = GameProgress.Round.Value;
        world.Analytics.Send("Game Finished",
            ("Choice", choice),
            ("Total Seconds", GameProgress.Seconds.Value),
            ("Total Deaths", GameProgress.Deaths.Value),
            ("Total Completions", completions));
        for (var chapter = 1; chapter <= Chapters; chapter++)
        {
            if (GameProgress.SecondsIn(chapter).IsSet)
                GameProgress.SecondsIn(chapter).Value = 0;
        }
        GameProgress.Round.Value = completions + 1;
    }
}
