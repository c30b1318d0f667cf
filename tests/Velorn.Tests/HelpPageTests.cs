using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>The help pages as they come with the game: nobody who asks finds an empty place.</summary>
public sealed class HelpPageTests : GameTest
{
    [Fact]
    public void EveryPlaceHasItsWords()
    {
        foreach (var (page, places) in HelpPages.All)
        {
            Assert.DoesNotContain("Help_", HelpPages.PageOf(page));
            // A puzzle has all three.
            if (page.StartsWith("chapter-", StringComparison.Ordinal))
                Assert.All(places, place => Assert.True(World.Texts.Has($"Help_{place}_Hint2") && World.Texts.Has($"Help_{place}_Solution"), place));
        }
    }

    /// <summary>Those of the game's own pages know it by themselves.</summary>
    [Fact]
    public void NoLineBeginsWithAFrenchQuestionMark()
    {
        World.Texts.Choose("French");
        foreach (var page in HelpPages.All.Keys)
            Assert.DoesNotMatch("« | [?!»]", HelpPages.PageOf(page)[HelpPages.PageOf(page).IndexOf("<main>", StringComparison.Ordinal)..]);
    }

    /// <param name="calm">Those without a puzzle: they lead to the top of the chapter's page, or to that of the room he stands in.</param>
    [Theory]
    [InlineData("Level1", "Room1 Room2 Room2_1 Room4 End")]
    [InlineData("Level2", "Start Room1A Room2_2 End")]
    [InlineData("Level3", "")]
    [InlineData("Level4", "Start End")]
    [InlineData("Level5", "Start")]
    public void EveryCheckpointLeadsToItsPuzzle(string scene, string calm)
    {
        GameContent.AddTo(World);
        World.Scenes.Load(scene);
        PassFrames(3);
        var withoutPuzzle = new List<string>();
        foreach (var checkpoint in World.FindAny(Checkpoints.Root)!.Children)
        {
            VelornSave.SaveKey("Last_Checkpoint", checkpoint.Name, true);
            var page = HelpPages.Here;
            AssertIsThere(page);
            if (!page.Contains('#'))
                withoutPuzzle.Add(checkpoint.Name);
        }
        Assert.Equal(calm.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), withoutPuzzle.Order());
    }

    [Theory]
    [InlineData(GameScene.Level1, "Room5", "", "chapter-1-puzzle-hints#box")]
    [InlineData(GameScene.Level1, "Room5", "other#there", "chapter-1-puzzle-hints#box")]
    [InlineData(GameScene.Level1, "Room5_1", "other#there", "other#there")]
    [InlineData(GameScene.Level1, "Room7_2", "", "chapter-1-puzzle-hints#sweep")]
    [InlineData(GameScene.Level1, "", "", "chapter-1-puzzle-hints")]
    [InlineData(GameScene.Level2, "Room4_2", "", "chapter-2-puzzle-hints#bigroom")]
    [InlineData(GameScene.Level3, "Organ", "chapter-3-puzzle-hints#organ", "chapter-3-puzzle-hints#organ")]
    [InlineData(GameScene.Level3, "Organ2", "", "chapter-3-puzzle-hints#organ")]
    [InlineData(GameScene.Level4, "Room5", "other#there", "chapter-4-puzzle-hints#white")]
    [InlineData(GameScene.Level5, "LoopEnding_CorridorStart", "other#there", "chapter-5-puzzle-hints#right")]
    [InlineData(GameScene.TreeEnding, "Start", "", "chapter-5-puzzle-hints#left")]
    [InlineData(GameScene.Bonus, "Room5", "", "velorn-tide-bonus")]
    [InlineData(GameScene.Halloween, "", "", "velornoween-hints")]
    [InlineData(GameScene.Christmas, "", "", "velornxmas-hints")]
    [InlineData(GameScene.LevelEditor, "Start", "", "level-editor")]
    public void EachPlaceHasItsPage(GameScene level, string checkpoint, string ofRoom, string page)
    {
        GameContent.AddTo(World);
        Assert.Equal(page, World.Scenes.Find(level)!.HelpAt(checkpoint, ofRoom));
    }

    private static void AssertIsThere(string page)
    {
        var parts = page.Split('#');
        Assert.True(HelpPages.All.TryGetValue(parts[0], out var places) && (parts.Length == 1 || places.Contains(parts[1])), page);
    }
}
