namespace Velorn.Game.Editor;

/// <summary>Adds localised labels and buttons to the editor.</summary>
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
