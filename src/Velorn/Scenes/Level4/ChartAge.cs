namespace Velorn.Scenes.Level4;

/// <summary>
/// The years from the player's birth until today. Whoever has typed just any year at the first door can work it out, too. Empty
/// until he has typed one.
/// </summary>
internal sealed class ChartAge : Component
{
    protected override void OnEnable()
    {
        Write();
        GameProgress.BirthYear.Changed += Write;
    }

    protected override void OnDisable() => GameProgress.BirthYear.Changed -= Write;

    private void Write() =>
        Get<Label>()!.Text = BirthYearCombination.IsKnown ? $"{DateTime.Now.Year - int.Parse(string.Concat(BirthYearCombination.Digits))}" : "";
}
