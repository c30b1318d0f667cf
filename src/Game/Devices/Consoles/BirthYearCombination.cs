namespace Velorn.Game.Devices;

/// <summary>Sets a keypad's code to the player's birth year, or to the current year if he never entered one.</summary>
public sealed class BirthYearCombination : Component
{
    /// <summary>Its four digits.</summary>
    public static List<int> Digits
    {
        get
        {
            var year = GameProgress.BirthYear.Value;
            if (year.Length < 4 || year is "YYYY" or "AAAA")
                year = DateTime.Now.Year.ToString();
            return [.. year.Take(4).Select(digit => char.IsAsciiDigit(digit) ? digit - '0' : 0)];
        }
    }

    protected override void OnEnable() => Get<KeycodeController>()?.keycode.combination = Digits;
}
