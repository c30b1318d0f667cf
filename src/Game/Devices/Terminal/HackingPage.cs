namespace Velorn.Game.Devices;

/// <summary>
/// Builds the terminal's page: the code, the button that plays the melody, and a key for each note. Higher notes stand
/// higher.
/// </summary>
public static class HackingPage
{
    private const float Wide = 150, High = 190, Rise = 26;

    private static readonly Vector2 card = new(1080, 860);

    /// <summary>Hidden until it is activated.</summary>
    /// <param name="notes">From the lowest to the highest.</param>
    public static HackingTerminal Build(SceneObject parent, AudioClip melody, params (char Sign, AudioClip Sound)[] notes)
    {
        var terminal = ConsolePage.Build<HackingTerminal>(parent, "Terminal page", card, out var panel);
        var page = new SceneObject("Page", panel);
        var top = card.Y / 2 - Theme.Margin;
        var width = card.X - 2 * Theme.Margin;

        var screen = page.AddSprite("Screen", "Field", new Vector2(width - 150, 160), Theme.Ink, new Vector2(-75, top - 80)).Object;
        var code = screen.AddLabel("Code", "", new Vector2(width - 150, 160), new Vector2(16, 0));
        (code.Font, code.FontSize, code.Spacing) = (Theme.DisplayFont, 96, 0.34f);
        var leave = page.AddButton("Leave", @"/Cross\", new Vector2(118, 118), new Vector2(width / 2 - 59, top - 59));
        leave.Object.Caption().FontSize = 56;
        leave.Clicked.Add(terminal, nameof(HackingTerminal.OnLeaveButton));

        var listen = new SceneObject("Listen", page) { LocalPosition = new Vector3(0, top - 250, 0) };
        var play = listen.AddButton("Background", @"/Play\", new Vector2(width, 100));
        play.ClickSound = melody;
        play.Object.Caption().FontSize = 60;

        var keys = new SceneObject?[notes.Length + 1];
        var step = (width - Wide) / (notes.Length - 1);
        for (var i = 0; i < notes.Length; i++)
            keys[i + 1] = AddNote(page, notes[i].Sign, notes[i].Sound, new Vector2(i * step - (width - Wide) / 2, -card.Y / 2 + Theme.Margin + High / 2 + i * Rise));

        // Replaces the play button. Code and signs stay visible.
        var done = new SceneObject("Success", page, active: false) { LocalPosition = listen.LocalPosition };
        done.Add<Panel>(over => over.Order = 10);
        done.AddSprite("Ground", "Field", new Vector2(width, 100), Theme.Ink);
        done.AddSprite("Sign", "Check", new Vector2(70, 70), Theme.Green, new Vector2(60 - width / 2, 0));
        var word = done.AddLabel("Word", "", new Vector2(width - 240, 100));
        (word.FontSize, word.Colour) = (60, Theme.Green);
        word.Reading("Unlocked_Masc_Word");
        terminal.page = page.Add<HackingPageController>(made =>
        {
            (made.hackButton, made.m_codeDisplayLabel, made.m_successPopup) = (keys, code, done);
            (made.m_defaultColor, made.m_successColor, made.m_wrongColor) = (Theme.Cyan, Theme.Green, Theme.Vermilion);
        });
        play.Clicked.Add(terminal.page, nameof(HackingPageController.ShowMelody));
        return terminal;
    }

    /// <summary>With the note's sign above it.</summary>
    private static SceneObject AddNote(SceneObject page, char sign, AudioClip sound, Vector2 at)
    {
        var note = new SceneObject("Note " + sign, page) { LocalPosition = new Vector3(at, 0) };
        var label = note.AddLabel("Sign", sign.ToString(), new Vector2(Wide, 80), new Vector2(0, High / 2 + 44));
        (label.Font, label.FontSize) = (Theme.DisplayFont, 64);
        var key = note.AddSprite("Key", "Button", new Vector2(Wide, High), Colour.White).Object;
        key.Add<KeyNavigation>();
        key.Add<NoteButtonController>();
        key.Add<Button>(button => button.ClickSound = sound);
        return key;
    }
}
