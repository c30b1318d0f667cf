namespace Velorn.Game.Devices;

/// <summary>Builds a keypad's page: the display, and the buttons in the order of a number pad.</summary>
public static class KeycodePage
{
    private const float Key = 132, Step = Key + Theme.Gap, Display = 150;

    private static readonly Vector2 card = new(3 * Step + 2 * Theme.Margin - Theme.Gap, 4 * Step + Display + 2 * Theme.Margin + Theme.Gap);

    /// <summary>From the top left.</summary>
    private static readonly string[] keys = ["7", "8", "9", "4", "5", "6", "1", "2", "3", "Cancel", "0", "Reset"];

    /// <summary>The navigation by keys: left, right, up, down.</summary>
    private static readonly Dictionary<string, (string? Left, string? Right, string? Up, string? Down)> ways = new()
    {
        ["Cancel"] = (null, "0", "1", null), ["0"] = ("Cancel", "Reset", "2", null), ["Reset"] = ("0", null, "3", null),
        ["1"] = ("Cancel", "2", "4", "Cancel"), ["2"] = ("1", "3", "5", "0"), ["3"] = ("2", null, "6", "Reset"),
        ["4"] = ("Cancel", "5", "7", "1"), ["5"] = ("4", "6", "8", "2"), ["6"] = ("5", null, "9", "3"),
        ["7"] = ("Cancel", "8", null, "4"), ["8"] = ("7", "9", null, "5"), ["9"] = ("8", null, null, "6"),
    };

    /// <summary>Hidden until the keypad is activated.</summary>
    public static KeycodeController Build(SceneObject parent, string name = "Keypad page")
    {
        var keypad = ConsolePage.Build<KeycodeController>(parent, name, card, out var panel);
        keypad.Object.Tag = "Keycode";
        var top = card.Y / 2 - Theme.Margin;
        var screen = panel.AddSprite("Screen", "Field", new Vector2(3 * Step - Theme.Gap, Display), Theme.Ink, new Vector2(0, top - Display / 2)).Object;
        const float FontSize = 88, Spacing = 0.26f;
        // Wide enough for the spacing after the last digit.
        keypad.label = screen.AddLabel("Label", "", new Vector2(3 * Step, Display), new Vector2(FontSize * Spacing / 2, -14));
        (keypad.label.Font, keypad.label.FontSize, keypad.label.Spacing) = (Theme.DisplayFont, FontSize, Spacing);

        keypad.title = screen.AddLabel("Title", "", new Vector2(3 * Step - Theme.Margin, 34), new Vector2(0, 50));
        (keypad.title.FontSize, keypad.title.Colour, keypad.title.Overflow) = (28, Theme.Cyan, TextOverflow.Shrink);

        var pad = new SceneObject("Buttons", panel) { LocalPosition = new Vector3(0, top - Display - Theme.Gap - Key / 2, 0) };
        keypad.buttons = [.. keys.Select((key, i) => AddKey(pad, key, new Vector2(i % 3 - 1, -(i / 3)) * Step, keypad))];
        keypad.middleButton = Find("5");
        foreach (var (key, way) in ways)
        {
            var from = pad.FindChild(key)!.Get<KeyNavigation>()!;
            from.Constraint = NavigationConstraint.Explicit;
            (from.Left, from.Right, from.Up, from.Down) = (Find(way.Left), Find(way.Right), Find(way.Up), Find(way.Down));
        }
        return keypad;

        SceneObject? Find(string? key) => key == null ? null : pad.FindChild(key);
    }

    private static Button AddKey(SceneObject pad, string name, Vector2 at, KeycodeController keypad)
    {
        var text = name switch { "Cancel" => @"/Cross\", "Reset" => @"/Erase\", _ => name };
        var key = pad.AddButton(name, text, new Vector2(Key), at);
        key.Object.Caption().FontSize = 64;
        switch (name)
        {
            case "Cancel":
                key.Clicked.Add(keypad, nameof(KeycodeController.ButtonCancelPressed));
                break;
            case "Reset":
                key.Clicked.Add(keypad, nameof(KeycodeController.ButtonResetPressed));
                break;
            default:
                key.Clicked.Add(keypad, nameof(KeycodeController.AddInput), name[0] - '0');
                break;
        }
        return key;
    }
}
