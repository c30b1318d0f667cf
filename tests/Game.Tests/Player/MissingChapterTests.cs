namespace Velorn.Game.Tests.Player;

public sealed class MissingChapterTests : LevelTest
{
    protected override bool Has(GameScene scene) => scene is not (GameScene.Level3 or GameScene.Level4);

    [Fact]
    public void TheStoryGoesOnWithTheNextChapterThereIs()
    {
        Enter(2);
        GoTo(40);
        Assert.Equal(("5", "Start"), (Saved("Current_Level"), Saved("Last_Checkpoint")));
        PassUntil(() => World.Scenes.IsIn(GameScene.Level5));
    }
}
