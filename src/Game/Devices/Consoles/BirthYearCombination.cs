namespace Velorn.Game.Devices;

/// <summary>
/// Sets a keypad's code to the player's birth year. Whoever never entered one, or one in which he can't have been born, is asked for
/// it there, and the number with which he opened the first door is right as well.
/// </summary>
public sealed class BirthYearCombination : Component
{
    public static bool IsKnown => Stored != null;

    /// <summary>The player's, or a likely one.</summary>
    public static int Year => Stored ?? DateTime.Now.Year - PlayerAge.Likely;

    /// <summary>What he wrote for it, whether he can have been born then or not; or a likely year.</summary>
    public static string Written => FirstNumber ?? $"{Year}";

    /// <summary>The first door takes any four digits.</summary>
    private static string? FirstNumber => GameProgress.BirthYear.Value is { Length: 4 } text && text.All(char.IsAsciiDigit) ? text : null;

    /// <summary>What is no digit counts as 0.</summary>
    private static int? Stored => GameProgress.BirthYear.Value is { Length: >= 4 } text
        && text.Take(4).Aggregate(0, (year, digit) => 10 * year + (char.IsAsciiDigit(digit) ? digit - '0' : 0)) is var year
        && PlayerAge.IsBirthYear(year) ? year : null;

    protected override void OnEnable()
    {
        if (Get<KeycodeController>() is not { keycode: var code })
            return;
        (code.combination, code.otherCombination) = (Digits($"{Year}"), FirstNumber is { } number ? Digits(number) : null);
        (code.birthdayInput, code.isBirthYearChecked) = (!IsKnown, true);
    }

    private static List<int> Digits(string number) => [.. number.Select(digit => digit - '0')];

    /// <summary>The player has given another year.</summary>
    internal static void ReadAgain(World world)
    {
        if (world.Find("VentKeycode")?.Get<BirthYearCombination>() is not { } code)
            return;
        // It reads the year when it is enabled.
        code.Enabled = false;
        code.Enabled = true;
    }
}
