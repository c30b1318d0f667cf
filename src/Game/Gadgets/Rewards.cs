namespace Velorn.Game.Gadgets;

/// <summary>What the gallery gives to whoever has finished the game.</summary>
public static class Rewards
{
    private static readonly string[] soundtrack = ["1_2_Discovery.ogg", "3_High_Flying.ogg", "4_Memories.ogg", "5_Freedom.ogg"];

    /// <summary>
    /// Plays a recording, or stops it when it is playing. If an address is configured for it, that page is opened instead.
    /// </summary>
    public static void Hear(int number)
    {
        var name = "BonusRecording" + number;
        if (Addresses.Has(name))
        {
            World.Current.Browser.Open(Addresses.Of(name));
            return;
        }
        var speech = Speech.Instance;
        var lines = DialogHolder.LinesOf(name + "_");
        if (Array.Exists(lines, speech.IsSaying))
            speech.Cancel(lines);
        else
            speech.Say(lines, canRepeat: true, interrupts: true);
    }

    public static void SavePicture(int number) => IMenu.Current?.SaveWallpaper(number);

    public static void DownloadMusic() => IMenu.Current?.StartFileDownload([.. soundtrack.Select(Addresses.OfReward)]);
}
