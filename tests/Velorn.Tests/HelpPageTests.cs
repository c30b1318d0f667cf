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

    [Theory]
    [InlineData("Level1")]
    [InlineData("Level2")]
    [InlineData("Level3")]
    [InlineData("Level4")]
    [InlineData("Level5")]
    public void EveryCheckpointLeadsToAPageThatIsThere(string scene)
    {
        GameContent.AddTo(World);
        World.Scenes.Load(scene);
        PassFrames(3);
        foreach (var checkpoint in World.FindAny(Checkpoints.Root)!.Children)
        {
            VelornSave.SaveKey("Last_Checkpoint", checkpoint.Name, true);
            AssertIsThere(MenuController.AppropriateHelp());
        }
    }

    private static void AssertIsThere(string page)
    {
        var parts = page.Split('#');
        Assert.True(HelpPages.All.TryGetValue(parts[0], out var places) && (parts.Length == 1 || places.Contains(parts[1])), page);
    }
}
