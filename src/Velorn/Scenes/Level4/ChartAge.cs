namespace Velorn.Scenes.Level4;

/// <summary>
/// The years from the player's birth until today. Whoever has typed just any year at the first door can work it out, too.
/// </summary>
internal sealed class ChartAge : Component
{
    protected override void OnEnable()
    {
        var year = BirthYearCombination.Digits.Aggregate(0, (number, digit) => number * 10 + digit);
        Get<Label>()!.Text = $"{DateTime.Now.Year - year}";
    }
}
