using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Velorn.Game.Foundation;

/// <summary>The save's keys and values, all text. Works without a store object too.</summary>
public sealed partial class VelornSave
{
    public static readonly CultureInfo cultureInfoToUse = ValueText.Culture;

    private static OrderedDictionary<string, string> m_localPersistentData => Profile.Current.Save;

    private static OrderedDictionary<string, string> m_localLevelSavedData => Profile.Current.SaveAtStart;

    public static void SaveKey(string key, string value, bool persistent)
    {
        m_localPersistentData[key] = value;
        RequestToSave(true, false);
    }

    public static void SaveKey(string key, bool value, bool persistent) => SaveKey(key, ValueText.Of(value), persistent);

    public static void SaveKey(string key, int value, bool persistent) => SaveKey(key, ValueText.Of(value), persistent);

    public static void SaveKey(string key, float value, bool persistent) => SaveKey(key, ValueText.Of(value), persistent);

    public static void SaveKey(string key, Vector3 value, bool persistent)
    {
        SaveKey(key, value.X, persistent);
        SaveKey(key + "_Y", value.Y, persistent);
        SaveKey(key + "_Z", value.Z, persistent);
    }

    public static void SaveKey(string key, Vector2 value, bool persistent)
    {
        SaveKey(key, value.X, persistent);
        SaveKey(key + "_Y", value.Y, persistent);
    }

    public static void SaveKey(string key, Colour value, bool persistent)
    {
        SaveKey(key, value.R, persistent);
        SaveKey(key + "_G", value.G, persistent);
        SaveKey(key + "_B", value.B, persistent);
        SaveKey(key + "_A", value.A, persistent);
    }

    /// <summary>Lists are not stored: this only requests a write.</summary>
    public static void SaveKey(string key, List<string> value, bool persistent) => RequestToSave(true, false);

    public static string GetString(string key, string defaultValue, bool persistent) =>
        m_localPersistentData.TryGetValue(key, out var text) ? text : defaultValue;

    public static bool GetBool(string key, bool defaultValue, bool persistent) =>
        m_localPersistentData.TryGetValue(key, out var text) ? ValueText.ToBool(text) : defaultValue;

    public static int GetInt(string key, int defaultValue, bool persistent) =>
        m_localPersistentData.TryGetValue(key, out var text) ? ValueText.ToInt(text) : defaultValue;

    public static float GetFloat(string key, float defaultValue, bool persistent) =>
        m_localPersistentData.TryGetValue(key, out var text) ? ValueText.ToFloat(text) : defaultValue;

    /// <summary>Missing when the bare key is missing. A missing Y or Z counts as 0.</summary>
    public static Vector3 GetVector3(string key, Vector3 defaultVal, bool persistent) => HasKey(key)
        ? new Vector3(GetFloat(key, 0, true), GetFloat(key + "_Y", 0, true), GetFloat(key + "_Z", 0, true))
        : defaultVal;

    public static Vector2 GetVector2(string key, bool persistent) =>
        HasKey(key) ? new Vector2(GetFloat(key, 0, true), GetFloat(key + "_Y", 0, true)) : Vector2.Zero;

    public static Colour GetColor(string key, bool persistent) => HasKey(key)
        ? new Colour(GetFloat(key, 0, true), GetFloat(key + "_G", 0, true), GetFloat(key + "_B", 0, true), GetFloat(key + "_A", 0, true))
        : Colour.White;

    internal static bool TryGet(string key, [NotNullWhen(true)] out string? text) => m_localPersistentData.TryGetValue(key, out text);

    public static bool HasKey(string key) => m_localPersistentData.ContainsKey(key);

    public static void DeleteKey(string key)
    {
        if (m_localPersistentData.Remove(key))
            RequestToSave(true, false);
    }

    public static void DeleteAllPersistentKeys()
    {
        Profile.Begin([]);
        RequestToSave(true, false);
    }

    public static bool HasLevelKey(string key) => m_localLevelSavedData.ContainsKey(key);

    public static void DeleteLevelKey(string key) => m_localLevelSavedData.Remove(key);

    public static void DeleteAllLevelSaveKeys() => m_localLevelSavedData.Clear();
}
