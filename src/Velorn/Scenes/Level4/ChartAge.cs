namespace Velorn.Scenes.Level4;

/// <summary>
/// The years from the player's birth until today. Whoever has typed just any year at the first door can work it out, too.
/// </summary>
internal sealed class ChartAge : Component
{
    protected override void OnEnable() => Get<Label>()!.Text = $"{DateTime.Now.Year - int.Parse(string.Concat(BirthYearCombination.Digits))}";
}
