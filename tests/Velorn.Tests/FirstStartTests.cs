using Velorn.Game.Tests;

namespace Velorn.Tests;

public sealed class FirstStartTests : GameTest
{
    /// <summary>They are on the screen before it is known which language that is.</summary>
    [Fact]
    public void TheFirstWordsAreInThePlayersLanguage()
    {
        GameContent.AddTo(World);
        World.Scenes.Load(nameof(GameScene.Boot));
        Pass(1);
        var notice = Assert.Single(World.All<TitleNotice>()).Text;
        World.Texts.Choose("Swedish");
        Assert.StartsWith("Allt du gör här", notice.Text);
    }
}
