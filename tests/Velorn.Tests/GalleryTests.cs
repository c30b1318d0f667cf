using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>What the gallery's buttons give, with the files that come with the game.</summary>
public sealed class GalleryTests : GameTest
{
    [Fact]
    public void EachButtonGivesWhatHangsBesideIt()
    {
        GameContent.AddTo(World);
        Session.HadMenu = true;
        FrontEndTemplate.Build(World);
        World.Scenes.Load(GameScene.Bonus);
        Pass(1);
        foreach (var (place, files) in ((string, string[])[])
            [("Picture 1", ["Velorn_Tide_1.jpg"]), ("Picture 4", ["Velorn_Tide_4.jpg"]), ("Gramophone", ["1_2_Discovery.ogg", "5_Freedom.ogg"])])
        {
            World.FindAny(place)!.GetInChildren<InterrupteurController>()!.ActivateSwitch();
            for (var i = 0; i < 6; i++)
            {
                World.Background.Finish();
                PassFrames(2);
            }
            foreach (var file in files)
                Assert.Equal(File.ReadAllBytes(Assets.PathOf("Rewards/" + file)), File.ReadAllBytes(Path.Combine(DataFolder, file)));
        }
    }
}
