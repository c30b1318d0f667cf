/*
 * Writes the input text and a title onto the two labels of a keypad's housing, and switches
 * between a default and a solved look. The solved look swaps title and colour and puts the point
 * light out; the default look brings back keypadTitle, its colour and the light. Labels that are
 * missing are skipped, so a switch without them can take these calls.
 */
namespace Velorn.Game.Devices;

/// <summary>The display of a keypad's housing.</summary>
public sealed partial class InterrupteurController
{
    public Label? currentInGameInputWidgetLabel;
    public Label? currentInGameTitleWidgetLabel;

    /// <summary>What it asks for.</summary>
    public string keypadTitle = "KeypadMGTitle";

    /// <summary>Stands over the right code.</summary>
    public string solvedKeypadTitle = "Unlocked_Masc_Word";
    public Colour successfulKeypadColor = Colour.White;
    public Colour defaultKeypadColor = Colour.White;

    public void UpdateKeypadInputText(string text)
    {
        if (currentInGameInputWidgetLabel.Exists())
            currentInGameInputWidgetLabel.Text = text;
    }

    /// <summary>The housing says so at once.</summary>
    public void AskFor(string title)
    {
        // Kept as well as shown, since SetDefaultKeypadVisuals reads it back later.
        keypadTitle = title;
        currentInGameTitleWidgetLabel?.Get<FormatLabel>()?.SetLocalizedKey(title, true);
    }

    public void KeypadIsAlreadySuccessful()
    {
        // A FormatLabel gets the key itself; without one the translated text is written to the
        // label directly.
        if (currentInGameTitleWidgetLabel?.Get<FormatLabel>() is { } title)
            title.SetLocalizedKey(solvedKeypadTitle, true);
        else
            SetKeypadTitle(solvedKeypadTitle);
        ColourKeypad(successfulKeypadColor);
        DisableAssociatedPointLight();
    }

    public void SetDefaultKeypadVisuals()
    {
        SetKeypadTitle(keypadTitle);
        ColourKeypad(defaultKeypadColor);
        EnableAssociatedPointLight();
    }

    private void SetKeypadTitle(string key)
    {
        if (currentInGameTitleWidgetLabel.Exists())
            currentInGameTitleWidgetLabel.Text = Utils.GetLoc(key);
    }

    private void ColourKeypad(Colour colour)
    {
        if (currentInGameTitleWidgetLabel.Exists())
            currentInGameTitleWidgetLabel.Colour = colour;
        if (currentInGameInputWidgetLabel.Exists())
            currentInGameInputWidgetLabel.Colour = colour;
    }
}
