namespace Velorn.Game.Settings;

/// <summary>The language row. Each language is shown under its own name.</summary>
public sealed partial class OptionsController
{
    private void AddLanguageRow(SceneObject list)
    {
        var field = list.AddPopupList("Language", OptionRow.Size);
        var title = field.Object.AddLabel("Title", "", new Vector2(300, OptionRow.Size.Y), new Vector2(-OptionRow.Size.X / 2 + 174, 0), TextAlignment.Left);
        title.FontSize = Theme.SmallSize + 4;
        title.Object.Add<LocalisedLabel>(label => label.Key = "Language");
        (field.Label!.Width, field.Label.FontSize) = (300, Theme.SmallSize + 4);
        field.Label.Object.LocalPosition = new Vector3(OptionRow.Size.X / 2 - 225, 0, 0);
        field.IsLocalised = true;
        foreach (var language in Localisation.Languages)
            field.Add(language);
        field.Changed.Listen(SetNewLanguage);
        field.Object.Add<ButtonController>();
        field.Object.Add<OptionRow>(row => row.Show(() => field.Value = World.Texts.Language));
    }

    /// <summary>The next in the list, and after the last the first.</summary>
    public void SelectNextLanguage()
    {
        var all = Localisation.Languages;
        SetNewLanguage(all[(all.ToList().IndexOf(World.Texts.Language) + 1) % all.Count]);
    }

    /// <summary>Updates all visible texts and the fonts.</summary>
    public void SetNewLanguage(string newLanguage)
    {
        newLanguage = VelornSave.NameOfLanguage(newLanguage);
        if (newLanguage == World.Texts.Language || !Localisation.Languages.Contains(newLanguage))
            return;
        Log.Info("Set New Language: " + newLanguage);
        FontManager.SwitchFonts(FontManager.FontsFor(newLanguage), true);
        GameSettings.Language.Value = newLanguage;
        World.Texts.Choose(newLanguage);
        RefreshRows();
    }
}
