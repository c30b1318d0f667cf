namespace Velorn.Game.Foundation;

/// <summary>
/// Words for whoever has been to an end before: a text "Dialog_0_SecondRun" takes the place of "Dialog_0" for him,
/// wherever it is spoken or shown.
/// </summary>
public static class SecondRun
{
    private const string Suffix = "_SecondRun";

    private static bool IsOn => GameProgress.Round.Value > 1;

    /// <summary>The key of what is said in this round.</summary>
    public static string KeyOf(string key) =>
        World.Current.Texts.Has(key + Suffix) && IsOn ? key + Suffix : key;
}
