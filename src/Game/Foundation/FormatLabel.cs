namespace Velorn.Game.Foundation;

/// <summary>A localised label with placeholders for numbers and names.</summary>
public sealed class FormatLabel : Component
{
    public bool firstEnableEver = true;

    /// <summary>The label written; without one, the label on this object.</summary>
    public Label? assignedLabel;

    /// <summary>Paused while the text is replaced.</summary>
    public Typewriter? typeWriter;

    /// <summary>Turns bold and italic tags into the label's own markup.</summary>
    public bool convertToWidgetColorCodes;

    public string localizationKey = "";

    /// <summary>Stand for {0}, {1} and so on in the text.</summary>
    public string[] values = [];

    /// <summary>Further texts, each with the values of the same place in <see cref="formatValues"/>.</summary>
    public string[] localizationKeys = [];
    public FormatValues[] formatValues = [];

    public string appendAtEnd = "";

    /// <summary>Refresh each time it is enabled, not only the first time.</summary>
    public bool refreshOnEnable;

    private string? shownLanguage;

    public sealed class FormatValues
    {
        public string[] m_values = [];
    }

    protected override void OnEnable()
    {
        World.Texts.Changed += Refresh;
        if (refreshOnEnable || firstEnableEver || shownLanguage != World.Texts.Language)
            Refresh();
        firstEnableEver = false;
    }

    protected override void OnDisable() => World.Texts.Changed -= Refresh;

    protected override void OnStart() => Refresh();

    public void SetLocalizedKey(string newKey, bool refreshNow)
    {
        localizationKey = newKey;
        Refresh();
    }

    /// <summary>Shows the text as it is, not as a key. A later refresh does take it for a key.</summary>
    public void SetDirectText(string newText)
    {
        localizationKey = newText;
        if (assignedLabel.Exists())
            assignedLabel.Text = newText;
    }

    public void Refresh()
    {
        assignedLabel ??= Get<Label>();
        if (!assignedLabel.Exists())
            return;
        shownLanguage = World.Texts.Language;
        typeWriter ??= Get<Typewriter>();
        var wasWriting = typeWriter is { Enabled: true };
        if (typeWriter != null)
            typeWriter.Enabled = false;

        var text = formatValues.Length > 0 && localizationKey.Length > 0 ? JoinedTexts() : MainText(assignedLabel.Text);
        text += appendAtEnd;
        if (convertToWidgetColorCodes)
            text = text.Replace("<b>", "[b]").Replace("</b>", "[/b]").Replace("<i>", "[i]").Replace("</i>", "[/i]");
        assignedLabel.Text = text;

        if (wasWriting && typeWriter.Exists())
            typeWriter.Enabled = true;
    }

    private string MainText(string shown)
    {
        var text = World.Texts.Get(localizationKey);
        if (values.Length == 0)
            return text;
        if (text.Contains($"{{{values.Length - 1}}}"))
            return Utils.Fill(localizationKey.Length == 0 ? shown : text, values);
        Log.Warn($"ERROR: Localized text for {localizationKey} in {World.Texts.Language} does not contain the correct "
            + "{X} parameters count in the text!");
        return text;
    }

    private string JoinedTexts()
    {
        var text = "";
        for (var i = 0; i < localizationKeys.Length; i++)
            text += Utils.Fill(World.Texts.Get(localizationKeys[i]), i < formatValues.Length ? formatValues[i].m_values : []) + " ";
        return text;
    }
}
