namespace Velorn.Game.FrontEnd;

/// <summary>An input field for the birth year. Invalid input is replaced by the previous value.</summary>
public sealed class BirthYearValidator : Component
{
    /// <summary>The value before editing.</summary>
    public string original = "";

    private TextInput Field => Get<TextInput>()!;

    protected override void OnStart() => Field.Submitted.Add(this, nameof(OnSubmit));

    protected override void OnEnable() => ShowKept();

    private void OnSelect(bool selected)
    {
        if (!selected && Field.Value != original)
            Check();
    }

    public void OnSubmit(string typed) => Check();

    public void Check()
    {
        if (Field.Value is { Length: 4 } year && year != Utils.GetLoc("YearSign"))
        {
            GameProgress.BirthYear.Value = year;
            Controls.Instance?.OnBirthYearChanged();
        }
        ShowKept();
    }

    private void ShowKept() => Field.Value = original = GameProgress.BirthYear.Value;
}
