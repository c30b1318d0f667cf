namespace Velorn.Game.Foundation;

/// <summary>The level in the editor: an ordered table of keys, written to one file for each level.</summary>
public sealed partial class VelornSave
{
    private const float QuietBeforeWritingLevel = 0.2f;
    private const float LevelIconStaysFor = 1;

    private static OrderedDictionary<string, string> m_localEditorSavedData = [];

    /// <summary>The level file that was written or read last.</summary>
    public static string levelEditorFileNameToLoad = "";

    /// <summary>A snapshot from when the write was requested: another level may be loaded before it is written.</summary>
    private (string Path, byte[] Document)? requestedLevel;

    public static void SaveLevelEditorKey(string _key, string _value) => m_localEditorSavedData[_key] = _value;

    public static void SaveLevelEditorKey(string _key, float _value) => SaveLevelEditorKey(_key, ValueText.Of(_value));

    public static void SaveLevelEditorKey(string _key, bool _value) => SaveLevelEditorKey(_key, ValueText.Of(_value));

    public static void SaveLevelEditorKey(string _key, int _value) => SaveLevelEditorKey(_key, ValueText.Of(_value));

    public static void SaveLevelEditorKey(string _key, Vector3 _value)
    {
        SaveLevelEditorKey(_key, _value.X);
        SaveLevelEditorKey(_key + "_Y", _value.Y);
        SaveLevelEditorKey(_key + "_Z", _value.Z);
    }

    public static bool HasKeyLocalEditor(string _key) => m_localEditorSavedData.ContainsKey(_key);

    public static string GetStringLocalEditor(string _key, string _defaultValue) =>
        m_localEditorSavedData.GetValueOrDefault(_key, _defaultValue);

    public static bool GetBoolLocalEditor(string _key, bool _defaultValue) =>
        m_localEditorSavedData.TryGetValue(_key, out var text) ? ValueText.ToBool(text) : _defaultValue;

    public static int GetIntLocalEditor(string _key, int _defaultValue) =>
        m_localEditorSavedData.TryGetValue(_key, out var text) ? ValueText.ToInt(text) : _defaultValue;

    public static float GetFloatLocalEditor(string _key, float _defaultValue) =>
        m_localEditorSavedData.TryGetValue(_key, out var text) ? ValueText.ToFloat(text) : _defaultValue;

    public static Vector3 GetVector3LocalEditor(string _key) => HasKeyLocalEditor(_key)
        ? new Vector3(GetFloatLocalEditor(_key, 0), GetFloatLocalEditor(_key + "_Y", 0), GetFloatLocalEditor(_key + "_Z", 0))
        : Vector3.Zero;

    public static void DeleteKeyLocalEditor(string _key) => m_localEditorSavedData.Remove(_key);

    public static void DeleteVector3LocalEditor(string _key)
    {
        DeleteKeyLocalEditor(_key);
        DeleteKeyLocalEditor(_key + "_Y");
        DeleteKeyLocalEditor(_key + "_Z");
    }

    /// <summary>Clears the table; files stay.</summary>
    public static void DeleteAllKeysEditor() => m_localEditorSavedData.Clear();

    /// <summary>The path of a level file. Null when the name is not a plain file name: it may come from a server.</summary>
    public static string? GetLevelEditorFilePath(string currentLevelEditorFileName) =>
        SaveFiles.LevelPath(currentLevelEditorFileName);

    /// <summary>Writes the level after a short delay, once for several requests.</summary>
    public static void RequestToSaveEditor(string levelEditorFileName)
    {
        if (Instance is not { } store)
            return;
        if (GetLevelEditorFilePath(levelEditorFileName) is not { } path)
        {
            Log.Error($"A level cannot be saved under the name \"{levelEditorFileName}\"");
            return;
        }
        levelEditorFileNameToLoad = levelEditorFileName + SaveFiles.LevelExtension;
        store.requestedLevel = (path, StringDocument.Write(m_localEditorSavedData));
        store.CancelCalls(nameof(WriteCurrentEditorData));
        store.CallLater(nameof(WriteCurrentEditorData), QuietBeforeWritingLevel);
    }

    public void WriteCurrentEditorData()
    {
        View?.ShowSaving();
        if (!WriteRequestedLevel())
            CallLater(nameof(WriteCurrentEditorData), NextAttempt);
        View?.HideSaving(LevelIconStaysFor);
    }

    /// <summary>A level could not be written yet.</summary>
    public static bool IsLevelWaiting => Instance is { requestedLevel: not null };

    /// <summary>Writes a pending level now. Returns false when that failed.</summary>
    public static bool FinishWritingLevel() => Instance?.WriteRequestedLevel() ?? false;

    /// <summary>Loads a level file and makes it the current one. Null, without any change, when it cannot be read.</summary>
    public static OrderedDictionary<string, string>? GetDataFromDiskEditorLevel(string levelEditorFileNameToUse)
    {
        // A pending write may be for the same file.
        Instance?.WriteRequestedLevel();
        levelEditorFileNameToLoad = levelEditorFileNameToUse + SaveFiles.LevelExtension;
        if (SaveFiles.ReadLevel(levelEditorFileNameToUse) is not { } level)
            return null;
        m_localEditorSavedData = level;
        Log.Info("Opened Level " + levelEditorFileNameToLoad);
        return level;
    }

    /// <summary>Returns false when it failed; the level stays pending.</summary>
    private bool WriteRequestedLevel()
    {
        if (requestedLevel is not var (path, document))
            return true;
        try
        {
            AtomicFile.Write(path, document);
            requestedLevel = null;
            Log.Info("Saved Level " + levelEditorFileNameToLoad);
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Error($"The level could not be saved: {error.Message}");
            return false;
        }
    }
}
