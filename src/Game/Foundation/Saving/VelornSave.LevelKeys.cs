/*
 * Gives level data its own method names but no storage of its own: savers and getters forward to
 * the general key methods with the key unchanged. A level key therefore has to be distinct from
 * other keys, because nothing here adds a prefix or level number. Lists travel as one
 * comma-separated text, which the two converters at the end build and split.
 */
namespace Velorn.Game.Foundation;

/// <summary>The same keys and values under other method names, used for what belongs to a level.</summary>
public sealed partial class VelornSave
{
    public static void SaveLevelKey(string key, string value, bool _persistent) => SaveKey(key, value, _persistent);

    public static void SaveLevelKey(string key, bool value, bool _persistent) => SaveKey(key, value, _persistent);

    public static void SaveLevelKey(string key, int value, bool _persistent) => SaveKey(key, value, _persistent);

    public static void SaveLevelKey(string key, float value, bool _persistent) => SaveKey(key, value, _persistent);

    public static void SaveLevelKey(string key, Vector3 value, bool _persistent) => SaveKey(key, value, _persistent);

    public static void SaveLevelKey(string key, Vector2 value, bool _persistent) => SaveKey(key, value, _persistent);

    public static void SaveLevelKey(string key, Colour value, bool _persistent) => SaveKey(key, value, _persistent);

    public static void SaveLevelKey(string key, List<string> value, bool _persistent) => SaveKey(key, value, _persistent);

    /// <summary>
    /// The last argument is fixed to true for reading, while the savers take it from the caller.
    /// </summary>
    public static string GetLevelString(string key, string defaultValue) => GetString(key, defaultValue, true);

    public static bool GetLevelBool(string key, bool defaultValue) => GetBool(key, defaultValue, true);

    public static int GetLevelInt(string key, int defaultValue) => GetInt(key, defaultValue, true);

    public static float GetLevelFloat(string key, float defaultValue) => GetFloat(key, defaultValue, true);

    public static Vector3 GetLevelVector3(string key) => GetVector3(key, Vector3.Zero, true);

    public static Vector3 GetLevelVector3(string key, Vector3 defaultVal) => GetVector3(key, defaultVal, true);

    public static Vector2 GetLevelVector2(string key) => GetVector2(key, true);

    public static Colour GetLevelColor(string key) => GetColor(key, true);

    /// <summary>
    /// The list lies under a derived key: "Doors" is looked up as "Doors_LSContent". A missing
    /// entry reads as empty text and so becomes an empty list.
    /// </summary>
    public static List<string> GetLevelStringList(string key, string defaultValue) =>
        ConvertStringToList(GetString(key + "_LSContent", "", true));

    /// <summary>
    /// Empty text needs its own case, since Split would return one empty item for it. An item that
    /// contains a comma comes back as two.
    /// </summary>
    public static List<string> ConvertStringToList(string _inputString) =>
        _inputString.Length == 0 ? [] : [.. _inputString.Split(',')];

    /// <summary>Comma-separated. Empty items are skipped.</summary>
    public static string ConvertListToString(List<string>? _listToSave)
    {
        // Null gives the same text as an empty list, so both read back as an empty list.
        if (_listToSave == null)
            return "";
        var text = "";
        for (var i = 0; i < _listToSave.Count; i++)
        {
            // The comma depends on the position in the list: "a", "", "b" adds "a,", skips the
            // second and adds "b", giving "a,b".
            if (!string.IsNullOrEmpty(_listToSave[i]))
                text += _listToSave[i] + (i < _listToSave.Count - 1 ? "," : "");
        }
        return text;
    }
}
