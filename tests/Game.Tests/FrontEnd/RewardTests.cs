/*
 * Fetches reward files from a folder on disk and checks what the reward page shows, what is kept
 * in DataFolder and who has control meanwhile. The constructor fills the folder and points the
 * "Rewards" address at it, and some tests add files of their own. A test enters scene 7, asks for
 * something through the player or the page, and lets WaitForFiles run the work behind it. One
 * further test covers the recordings of the chairs, which need the Texts but no files.
 */
namespace Velorn.Game.Tests.FrontEnd;

/// <summary>What one takes along from the gallery, here from a folder of the test's own.</summary>
public sealed class RewardTests : MenuTest
{
    private readonly string shelf;

    /// <summary>
    /// Tide_1 is a real picture, 32 by 18, while Tide_2 has the name of a picture and just six
    /// bytes in it, which cannot be decoded.
    /// </summary>
    public RewardTests()
    {
        shelf = Directory.CreateDirectory(Path.Combine(DataFolder, "shelf")).FullName;
        Addresses.All["Rewards"] = shelf;
        using var picture = new SkiaSharp.SKBitmap(32, 18);
        using var photo = picture.Encode(SkiaSharp.SKEncodedImageFormat.Jpeg, 90);
        File.WriteAllBytes(Path.Combine(shelf, "Velorn_Tide_1.jpg"), photo.ToArray());
        File.WriteAllBytes(Path.Combine(shelf, "Velorn_Tide_2.jpg"), [0xFF, 0xD8, 0xFF, 1, 2, 3]);
    }

    protected override string Texts => "BonusRecording1_1 = Sit down.\nBonusRecording1_2 = And now listen for a while.\nBonusRecording2_1 = You again.";

    private RewardView View => FrontEnd.rewards;

    private void WaitForFiles()
    {
        // Finish ends the work under way, and the two frames let the game act on the result, which
        // may start more work. That is why the two take turns, instead of one long wait.
        for (var i = 0; i < 6; i++)
        {
            World.Background.Finish();
            PassFrames(2);
        }
    }

    [Fact]
    public void APictureIsShownAndSavedAndThePlayerGetsHisHandsBack()
    {
        Enter(7);
        Player.SaveWallpaperToGallery();
        PassFrames(1);
        Assert.Equal((true, false, false), (FrontEnd.rewards.IsOpen, Player.control.MayMove, Player.control.MayAct));
        Assert.False(World.Input.CapturesPointer);
        WaitForFiles();
        // The width of 32 is that of the bitmap from the constructor, so it is the fetched file
        // that is shown.
        Assert.Equal(32, View.wallpaperRawTexture.Texture!.Width);
        Assert.True(File.Exists(Path.Combine(DataFolder, "Velorn_Tide_1.jpg")));
        // One key press closes the page and gives control back. It must not open the pause menu as
        // well.
        Tap(Key.Escape);
        Assert.Equal((false, true, false), (FrontEnd.rewards.IsOpen, Player.CanControlCharacter(), FrontEnd.IsInPauseMenu()));
        Assert.False(Session.HidesInterface);
    }

    [Fact]
    public void ADamagedPictureIsNotKept()
    {
        Enter(7);
        Player.SaveWallpaper2ToGallery();
        WaitForFiles();
        Assert.StartsWith("Download_WrongContent", View.downloadingLabelLoc.Text);
        Assert.False(File.Exists(Path.Combine(DataFolder, "Velorn_Tide_2.jpg")));
        FrontEnd.ButtonPressed(ButtonController.Type.DOWNLOAD_LAST_FILE, null);
        Assert.False(FrontEnd.rewards.IsOpen);
    }

    [Fact]
    public void AfterAFileThatIsMissingTheOthersAreNotFetched()
    {
        // The first file arrives and the last does not, though both lie in the folder: the refusal
        // of a missing one ends the whole list.
        foreach (var name in (string[])["1_2_Discovery.ogg", "4_Memories.ogg"])
            File.WriteAllText(Path.Combine(shelf, name), "OggS");
        Enter(7);
        Player.DownloadSoundtrack();
        WaitForFiles();
        Assert.StartsWith("Download_Refused", View.downloadingLabelLoc.Text);
        Assert.Equal((true, false), (File.Exists(Path.Combine(DataFolder, "1_2_Discovery.ogg")), File.Exists(Path.Combine(DataFolder, "4_Memories.ogg"))));
    }

    [Fact]
    public void NobodyCanHaveAnythingElse()
    {
        Enter(7);
        // The file does exist in the folder, so its absence cannot be what refuses it.
        File.WriteAllText(Path.Combine(shelf, "VelornSave.dat"), "OggS");
        FrontEnd.rewards.Fetch([Addresses.OfReward("VelornSave.dat")]);
        WaitForFiles();
        Assert.StartsWith("Download_Refused", View.downloadingLabelLoc.Text);
    }

    [Fact]
    public void AChairSpeaksUntilItIsAskedAgain()
    {
        // Gives null when nothing plays, which is how the test tells silence from another clip.
        static string? Heard() => Controls.Hud.dialogController is { IsPlaying: true, Clip: { } clip } ? clip.Name : null;
        Enter(7);
        // After four seconds the first line is over and the second is heard. Another chair then
        // cuts it short, and the same chair asked twice falls silent.
        Player.BonusRecording1();
        Pass(4);
        Assert.Equal("BonusRecording1_2", Heard());
        Player.BonusRecording2();
        Pass(0.2f);
        Assert.Equal("BonusRecording2_1", Heard());
        Player.BonusRecording2();
        Pass(0.2f);
        Assert.Null(Heard());
    }

    [Fact]
    public void AnEmptyListIsDoneAtOnce()
    {
        Enter(7);
        // No frame passes between the call and the check, so the page must finish within Fetch
        // itself.
        FrontEnd.rewards.Fetch([]);
        Assert.Equal("BonusRoom_Status_Completed", View.downloadingLabelLoc.Text);
    }
}
