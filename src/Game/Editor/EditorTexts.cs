namespace Velorn.Game.Editor;

/// <summary>Adds localised labels and buttons to the editor.</summary>
internal static class EditorTexts
{
    /// <summary>The keys as the player's keyboard shows them: keys are meant by their place.</summary>
    public static string NamesOf(this Keyboard keyboard, params IEnumerable<Key> keys) => string.Join(' ', keys.Select(keyboard.NameOf));

    public static Label Reading(this Label label, string key, float size)
    {
        label.FontSize = size;
        return label.Reading(key);
    }

    public static T Reading<T>(this T button, string key, float size) where T : HitArea
    {
        button.Object.Caption().Reading(key, size);
        return button;
    }
}
