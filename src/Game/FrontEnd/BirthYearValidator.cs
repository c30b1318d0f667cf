namespace Velorn.Game.FrontEnd;

/// <summary>Checks the birth year that is typed into the age gate.</summary>
public sealed class BirthYearValidator : Component
{
    public void Check() => Controls.Instance?.OnBirthYearChanged();
}
