namespace Velorn.Game.FrontEnd;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class OptionRow
{
    /// <summary>A switch for a setting that is only stored.</summary>
    public static OptionRow AddSwitch(SceneObject list, string text, Saved<bool> setting) =>
        AddSwitch(list, text, () => setting.Value, () => setting.Value = !setting.Value);
}
