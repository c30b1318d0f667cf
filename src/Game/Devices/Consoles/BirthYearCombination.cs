namespace Velorn.Game.Devices;

/// <summary>Sets a keypad's code to the player's birth year. Whoever never entered one is asked for it there.</summary>
public sealed class BirthYearCombination : Component
{
    public static bool IsKnown => GameProgress.BirthYear.Value is { Length: >= 4 } and not ("YYYY" or "AAAA");

    /// <summary>Its four digits, or those of the current year.</summary>
    public static List<int> Digits
    {
        get
        {
            var year = IsKnown ? GameProgress.BirthYear.Value : DateTime.Now.Year.ToString();
            return [.. year.Take(4).Select(digit => char.IsAsciiDigit(digit) ? digit - '0' : 0)];
        }
    }

    protected override void OnEnable()
    {
        if (Get<KeycodeController>() is { keycode: var code })
            (code.combination, code.birthdayInput) = (Digits, !IsKnown);
    }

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
