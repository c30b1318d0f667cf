using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.Tests.FrontEnd;

public sealed class RecordingsPageTests : MenuTest
{
    protected override string Texts => """
        Recording1_1 = This is a long line, and it takes a good while to say all of it.
        Recording1_2 = So is this one, which comes after it and takes as long as the first.
        """;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    private void Open()
    {
        FrontEnd.pages.Open<RecordingsPageController>();
        Pass(1);
        Assert.Equal("Recording1_1", Hovered);
    }

    /// <summary>Its row tells that it speaks, from the first moment on, and nothing of it is heard or read on another page.</summary>
    /// <param name="isWide">All its words stand beside it, in place of subtitles.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARecordingEndsWithItsPageInTheTitle(bool isWide)
    {
        World.Display.Resize(isWide ? 1920 : 900, 1080);
        GameProgress.HasRecording("Recording1_1").Value = true;
        EnterMenu();
        for (var time = 0; time < 2; time++)
        {
            Open();
            Tap(Key.Return);
            Assert.True(World.Interface.Hovered!.FindChild("Playing")!.Active);
            Pass(1);
            Assert.Equal((true, isWide), (Hud.speech.IsSpeaking, !Hud.subtitlesObj!.Active));
            Assert.True(World.Interface.Hovered!.FindChild("Playing")!.Active);
            Tap(Key.Escape);
            Pass(1);
            Assert.Equal((Context.MAIN_MENU, false, false), (Shown, Hud.speech.IsSpeaking, Hud.subtitlesObj.Active));
        }
    }
}
