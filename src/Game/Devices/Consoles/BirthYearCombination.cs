namespace Velorn.Game.Devices;

/// <summary>Sets a keypad's code to the player's birth year, or to the current year if he never entered one.</summary>
public sealed class BirthYearCombination : Component
{
    protected override void OnEnable()
    {
        var year = GameProgress.BirthYear.Value;
        if (year.Length < 4 || year is "YYYY" or "AAAA")
            year = DateTime.Now.Year.ToString();
        if (Get<KeycodeController>() is { } keypad)
            keypad.keycode.combination = [.. year.Take(4).Select(digit => char.IsAsciiDigit(digit) ? digit - '0' : 0)];
    }
}
