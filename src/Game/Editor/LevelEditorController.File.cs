namespace Velorn.Game.Editor;

/// <summary>Saving and loading levels. For the format see <see cref="LevelDocument"/>.</summary>
public sealed partial class LevelEditorController
{
    /// <summary>The file for unsaved work: for a crash, and when the program is closed.</summary>
    internal const string UnsavedStem = "Unsaved_Level";

    private const string NameKey = "LevelEditor_Name", FirstName = "Custom_Level";

    private const float KeepsEvery = 60;

    public string levelName = FirstName;
    public string levelVersion = "0";

    /// <summary>All placed objects by name, in the order of placing.</summary>
    public OrderedDictionary<string, EditorObjectInfo> objectsPlaced = [];

    /// <summary>The same objects in the scene.</summary>
    private readonly Dictionary<string, Placed> present = [];

    private bool isLoading;
    private bool hasUnsavedWork;

    /// <summary>The file belongs to an earlier session and was not opened, so saving would overwrite it.</summary>
    private bool wouldReplaceEarlierWork = true;

    /// <summary>The level was restored from the file of unsaved work, which is kept until it is saved.</summary>
    private bool isFromUnsaved;

    /// <summary>The file of unsaved work was written during this visit, for a crash.</summary>
    private bool isKeptForCrash;
    private float sinceKept;

    public bool HasUnsavedFile => !isKeptForCrash && File.Exists(VelornSave.GetLevelEditorFilePath(UnsavedStem));

    public bool HasUnsavedWork => hasUnsavedWork && objectsPlaced.Count > 0;

    internal void OnSettingChanged() => hasUnsavedWork = true;

    /// <summary>The file name without extension.</summary>
    public string LevelStem => levelName + "_" + levelVersion;

    public bool HasFile => VelornSave.GetLevelEditorFilePath(LevelStem) is { } path && File.Exists(path);

    /// <summary>Changes the name for saving, sending and fetching. Ignores invalid file names.</summary>
    public void Rename(string name)
    {
        name = name.Trim();
        if (name == levelName || name.Length == 0 || name.Contains('$') || VelornSave.GetLevelEditorFilePath(name + "_" + levelVersion) == null)
            return;
        levelName = name;
        World.Preferences.Set(NameKey, name);
        hasUnsavedWork = wouldReplaceEarlierWork = true;
    }

    /// <summary>The names of all saved levels, the latest first.</summary>
    public IEnumerable<string> SavedLevels()
    {
        var end = "_" + levelVersion + SaveFiles.LevelExtension;
        return new DirectoryInfo(DataFolder.Path).GetFiles("*" + end).OrderByDescending(file => file.LastWriteTimeUtc).Select(file => file.Name[..^end.Length]);
    }

    /// <summary>Opens another level. The present one is saved first, unless the player returns to its last save.</summary>
    public void OpenLevel(string name)
    {
        if (isLoading)
            return;
        if (name != levelName && HasUnsavedWork)
            SaveLevel();
        var before = (levelName, hasUnsavedWork, wouldReplaceEarlierWork);
        Rename(RestoreFileName(name));
        StartRoutine(LoadLevelRoutine(mayRestore: false));
        // It cannot be read: the present one stays, with its own name.
        if (!isLoading)
            (levelName, hasUnsavedWork, wouldReplaceEarlierWork) = before;
    }

    /// <summary>Messengers change files' names on their way, for example blanks. The level's own name is restored and returned.</summary>
    private string RestoreFileName(string name)
    {
        if (VelornSave.GetLevelEditorFilePath($"{name}_{levelVersion}") is not { } path || LevelDocument.NameIn($"{name}_{levelVersion}") is not { } own
            || own == name || VelornSave.GetLevelEditorFilePath($"{own}_{levelVersion}") is not { } proper || File.Exists(proper))
            return name;
        try
        {
            File.Move(path, proper);
            return own;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Warn($"{path} cannot be renamed: {error.Message}");
            return name;
        }
    }

    /// <summary>When the program is closed, the player can't be asked any more.</summary>
    protected override void OnQuit()
    {
        if (HasUnsavedWork && !isLoading)
        {
            KeepUnsavedWork();
            VelornSave.FinishWritingLevel();
            isKeptForCrash = false;
        }
        ForgetKeptWork();
    }

    /// <summary>Now and then, as the program may crash.</summary>
    private void KeepUnsavedWorkAtTimes()
    {
        sinceKept += Time.RealDelta;
        if (sinceKept < KeepsEvery || !HasUnsavedWork || isLoading || currentCamType != CameraType.TOP_VIEW)
            return;
        KeepUnsavedWork();
        isKeptForCrash = true;
    }

    private void KeepUnsavedWork()
    {
        sinceKept = 0;
        VelornSave.FinishWritingLevel();
        ReadSettings();
        LevelDocument.Write(this);
        VelornSave.RequestToSaveEditor(UnsavedStem);
    }

    /// <summary>There was no crash: the work was saved, or the player did not want it.</summary>
    private void ForgetKeptWork()
    {
        if (!isKeptForCrash || !VelornSave.FinishWritingLevel())
            return;
        isKeptForCrash = false;
        SaveFiles.Delete(UnsavedStem + SaveFiles.LevelExtension);
    }

    public void SaveLevel()
    {
        // Not while loading: an incomplete level would replace the whole one.
        if (isLoading || objectsPlaced.Count == 0)
            return;
        var nameBefore = levelName;
        if (wouldReplaceEarlierWork)
        {
            if (isFromUnsaved)
                KeepEarlierWork(LevelStem);
            else
                TakeFreeName();
        }
        wouldReplaceEarlierWork = false;
        ReadSettings();
        LevelDocument.Write(this);
        VelornSave.RequestToSaveEditor(LevelStem);
        hasUnsavedWork = false;
        // Saved under its own name now, so delete the file of unsaved work.
        if (isFromUnsaved && VelornSave.FinishWritingLevel())
        {
            isFromUnsaved = false;
            SaveFiles.Delete(UnsavedStem + SaveFiles.LevelExtension);
        }
        ForgetKeptWork();
        page.Guide.Saved(levelName == nameBefore ? null : levelName);
    }

    /// <summary>A new level never takes the place of one that was not opened.</summary>
    private void TakeFreeName()
    {
        var wanted = levelName;
        for (var number = 2; HasFile; number++)
            Rename($"{wanted} {number}");
    }

    /// <summary>Copies the devices' present settings. Inactive devices keep the stored ones.</summary>
    private void ReadSettings()
    {
        foreach (var placed in present.Values)
        {
            if (placed.Info is not { } info || placed.Kind.Device is not { } device)
                continue;
            info.settings.Clear();
            if (!placed.Object.ActiveInHierarchy || placed.Device is not { } part)
                continue;
            foreach (var setting in device.Settings)
                info.settings[setting.Key] = setting.Get(part);
        }
    }

    private static void KeepEarlierWork(string stem)
    {
        if (VelornSave.GetLevelEditorFilePath(stem) is not { } path || !File.Exists(path) || VelornSave.GetLevelEditorFilePath(stem + "_before") is not { } kept)
            return;
        try
        {
            File.Copy(path, kept, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The earlier level could not be kept: {error.Message}");
        }
    }

    public void LoadLevel()
    {
        if (!isLoading)
            StartRoutine(LoadLevelRoutine(mayRestore: true));
    }

    /// <summary>Spread over several frames. The present level is only removed once the new one was read successfully.</summary>
    /// <param name="mayRestore">Unsaved work of an earlier visit comes first.</param>
    private IEnumerator<Wait> LoadLevelRoutine(bool mayRestore)
    {
        var refusal = "";
        var unsaved = mayRestore && HasUnsavedFile && objectsPlaced.Count == 0 ? LevelDocument.ReadUnsaved(this) : null;
        if ((unsaved ?? LevelDocument.Read(this, out refusal)) is not { } level)
        {
            page.Guide.Say(refusal);
            yield break;
        }
        isFromUnsaved = unsaved != null;
        wouldReplaceEarlierWork = isFromUnsaved;
        isLoading = true;
        try
        {
            ConnectionOptions.HideConnectionOptions();
            CancelCurrentConnectionCreation();
            ObjectViewer.viewedObject = null;
            RemoveHighlightFromHoveredObject();
            yield return Wait.NextFrame;
            DeleteAllPlacedObjects();
            yield return Wait.NextFrame;
            (objectsPlaced, placedObjectID) = (level.Objects, level.NextId);
            CreateObjectsBasedOnDictionary();
            topViewCam.Object.SetPose(level.CameraPlace, Angles.FromEuler(level.CameraAngles));
            yield return Wait.NextFrame;
            RefreshConnectionDisplay();
            HookEventsFromConnections();
            hasUnsavedWork = isFromUnsaved;
            page.Guide.Loaded(objectsPlaced.Count);
        }
        finally
        {
            isLoading = false;
        }
    }

    /// <summary>Rebuilds all objects in their initial state.</summary>
    private void RebuildObjects()
    {
        ReadSettings();
        DestroyObjects();
        CreateObjectsBasedOnDictionary();
        RefreshConnectionDisplay();
        HookEventsFromConnections();
    }

    private void CreateObjectsBasedOnDictionary()
    {
        foreach (var info in objectsPlaced.Values)
        {
            if (GetSourceObjectByName(info.sourceObjName) is { } kind)
                Create(info, kind);
            else
                Log.Warn($"Source Object {info.sourceObjName} not found for placed object: {info.objectName}");
        }
        OpenRoof();
    }

    public Placeable? GetSourceObjectByName(string sourceName) => allSourceObjects.FirstOrDefault(kind => kind.Name == sourceName);

    public void DeleteAllPlacedObjects()
    {
        DestroyObjects();
        objectsPlaced = [];
    }

    private void DestroyObjects()
    {
        foreach (var placed in present.Values)
            placed.Object.DestroyNow();
        present.Clear();
    }
}
