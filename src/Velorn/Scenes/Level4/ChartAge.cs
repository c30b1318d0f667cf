namespace Velorn.Scenes.Level4;

/// <summary>
/// The years from the player's birth until today. Empty until he has told a year in which he can have been born.
/// </summary>
internal sealed class ChartAge : Component
{
    protected override void OnEnable()
    {
        Write();
        GameProgress.BirthYear.Changed += Write;
    }

    protected override void OnDisable() => GameProgress.BirthYear.Changed -= Write;

    /// <summary>A likely one, for whoever has told none.</summary>
    public void Guess() => Get<Label>()!.Text = $"{DateTime.Now.Year - BirthYearCombination.Year}";

    public void Write()
    {
        if (BirthYearCombination.IsKnown)
            Guess();
        else
            Get<Label>()!.Text = "";
    }
}
