namespace Velorn.Game.Foundation;

/// <summary>
/// Other words for players who have seen an ending: a text "Dialog_0_SecondRun" replaces "Dialog_0",
/// whether it is spoken or shown.
/// </summary>
public static class SecondRun
{
    private const string Suffix = "_SecondRun";

    public static bool IsOn => GameProgress.Round.Value > 1;

    /// <summary>The key of the text for the current round.</summary>
    public static string KeyOf(string key) =>
        World.Current.Texts.Has(key + Suffix) && IsOn ? key + Suffix : key;
}
