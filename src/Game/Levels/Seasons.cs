namespace Velorn.Game.Levels;

/// <summary>
/// Halloween and Christmas: they decorate levels and unlock an event level. Active in their weeks of the year, or at any time once
/// their hidden item was found.
/// </summary>
public static class Seasons
{
    public const string Halloween = "Velornoween", Christmas = "VelornXMAS";

    /// <summary>Empty for none.</summary>
    public static string Chosen
    {
        get => GameProgress.Season.Value;
        set => GameProgress.Season.Value = value;
    }

    /// <summary>Replaced in tests.</summary>
    internal static Func<DateTime> today = () => DateTime.Now;

    public static bool IsHalloweenTime => today().Month is 10 or 11;

    public static bool IsChristmasTime => today() is { Month: 12, Day: >= 4 } or { Month: 1, Day: <= 8 };

    /// <summary>The season of these weeks and the year in which it began, such as "VelornXMAS 2026"; null between them.</summary>
    public static string? Present => IsChristmasTime ? $"{Christmas} {today().AddMonths(-1).Year}" : IsHalloweenTime ? $"{Halloween} {today().Year}" : null;

    public static bool MayBeHalloween => GameProgress.HasHalloween.Value || IsHalloweenTime;

    public static bool MayBeChristmas => GameProgress.HasChristmas.Value || IsChristmasTime;

    public static bool IsHalloween => Chosen.Contains(Halloween) && MayBeHalloween;

    public static bool IsChristmas => Chosen.Contains("XMAS") && MayBeChristmas;

    /// <summary>Its event could be played if it were not switched off.</summary>
    public static bool IsOneSwitchedOff => MayBeHalloween && !OffersHalloween || MayBeChristmas && !OffersChristmas;

    /// <summary>Whether its event can be played. Whoever has found what opens it need not decorate the story with it too.</summary>
    public static bool OffersHalloween => IsHalloween || GameProgress.HasHalloween.Value;

    public static bool OffersChristmas => IsChristmas || GameProgress.HasChristmas.Value;
}
