namespace Velorn.Game.FrontEnd;

/// <summary>Makes the player's birth year the code of the keypad it is on; who never gave one types the present year.</summary>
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
