namespace Velorn.Game.Editor;

/// <summary>Widgets of the editor that show the text of a key, in whatever language the player chooses meanwhile.</summary>
internal static class EditorTexts
{
    public static Label Reading(this Label label, string key, float size)
    {
        label.FontSize = size;
        label.Object.Add<LocalisedLabel>(text => text.Key = key);
        return label;
    }

    public static T Reading<T>(this T button, string key, float size) where T : HitArea
    {
        button.Object.FindChild("Label")!.Get<Label>()!.Reading(key, size);
        return button;
    }
}
