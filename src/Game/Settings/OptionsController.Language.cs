namespace Velorn.Game.Settings;

/// <summary>Changing the language.</summary>
public sealed partial class OptionsController
{
    /// <summary>The next in the list, and after the last the first.</summary>
    public void SelectNextLanguage()
    {
        var all = Localisation.Languages;
        SetNewLanguage(all[(all.ToList().IndexOf(World.Texts.Language) + 1) % all.Count]);
    }

    /// <summary>Updates all visible texts and the fonts. False if it is no other language.</summary>
    public bool SetNewLanguage(string newLanguage) => ChooseLanguage(newLanguage);

    /// <summary>The same where there is no menu yet.</summary>
    public static bool ChooseLanguage(string newLanguage)
    {
        var texts = World.Current.Texts;
        newLanguage = VelornSave.NameOfLanguage(newLanguage);
        if (newLanguage == texts.Language || !Localisation.Languages.Contains(newLanguage))
            return false;
        Log.Info("Set New Language: " + newLanguage);
        FontManager.SwitchFonts(FontManager.FontsFor(newLanguage), true);
        GameSettings.Language.Value = newLanguage;
        texts.Choose(newLanguage);
        return true;
    }
}
