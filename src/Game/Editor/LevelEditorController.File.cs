namespace Velorn.Game.Editor;

/// <summary>Saving and loading levels. For the format see <see cref="LevelDocument"/>.</summary>
public sealed partial class LevelEditorController
{
    private const string FirstName = "Custom_Level";

    private const float KeepsEvery = 60;

    /// <summary>The number of objects for one frame while a level is opened.</summary>
    private const int CreatedAtOnce = 200;

    /// <summary>The player's file for unsaved work: for a crash, and when the program is closed.</summary>
    internal static string UnsavedStem => SaveFiles.UnsavedLevelOf(VelornSave.SlotOfSave);

    /// <summary>What stands in the field, and what saving, sending and fetching are about.</summary>
    public string levelName = FirstName;

    public string levelVersion = "0";

    /// <summary>All placed objects by name, in the order of placing.</summary>
    public OrderedDictionary<string, EditorObjectInfo> objectsPlaced = [];

    /// <summary>The same objects in the scene.</summary>
    private readonly Dictionary<string, Placed> present = [];

    private bool isLoading;

    /// <summary>Not all objects are there yet after playing.</summary>
    private bool isRebuilding;
    private Routine? rebuilding;

    private bool IsBusy => isLoading || isRebuilding;

    private bool hasUnsavedWork;
    private string newsOfSaving = "";

    /// <summary>The level could not be written, and it is tried again.</summary>
    public bool IsWaitingForDisk { get; private set; }

    /// <summary>What is being built came from the file of its name, or was saved to it. No other file is ever replaced.</summary>
    private bool hasOwnFile;

    /// <summary>The next save sets that file aside: somebody else made it, or the player had left without saving what replaces it.</summary>
    private bool keepsEarlier;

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

    public bool HasFile => LevelFiles.Exists(LevelStem);

    /// <summary>What is being built stands in a file of its name.</summary>
    public bool HasOpenFile => hasOwnFile && HasFile;

    /// <summary>The name under which it will be saved. A new level never takes the place of one that was not opened.</summary>
    public string NameToSave => hasOwnFile ? levelName : LevelFiles.FreeName(levelName, levelVersion);

    /// <summary>A level of the name in the field, or else the one that the player opened or saved last.</summary>
    private string LastSave => !HasFile && LevelFiles.LastName is { Length: > 0 } last ? last : levelName;

    public bool HasLastSave => LevelFiles.Exists($"{LastSave}_{levelVersion}");

    /// <summary>The name that the player has typed. Once something is built, it can't be that of another level.</summary>
    public void TakeName(string typed)
    {
        Rename(typed);
        KeepNameFree();
    }

    private void KeepNameFree()
    {
        if (objectsPlaced.Count > 0)
            levelName = NameToSave;
        page.ShowName();
    }

    /// <summary>Ignores invalid file names.</summary>
    public void Rename(string name)
    {
        name = name.Trim();
        if (name == levelName || name.Length == 0 || name.Contains('$') || VelornSave.GetLevelEditorFilePath(name + "_" + levelVersion) == null)
            return;
        levelName = name;
        (hasUnsavedWork, hasOwnFile) = (true, false);
    }

    /// <summary>All saved levels, the latest first.</summary>
    public IEnumerable<string> SavedLevels() => LevelFiles.List(levelVersion);

    /// <summary>Opens another level, or the same one again.</summary>
    public void OpenLevel(string chosen)
    {
        if (!isLoading)
            AskAndLoad(chosen, mayRestore: false);
    }

    /// <summary>The last save, or what an earlier visit left unsaved.</summary>
    public void OpenLastSave() => AskAndLoad(LastSave, mayRestore: true);

    /// <summary>Nothing that was built is lost without a question.</summary>
    private void AskAndLoad(string chosen, bool mayRestore)
    {
        if (currentCamType != CameraType.TOP_VIEW)
            ToggleCameraType();
        if (HasUnsavedWork)
            page.Question.Ask("Editor_OpenUnsaved", "LeaveUnsavedLevel_Content", Load);
        else
            Load();

        void Load()
        {
            if (isLoading)
                return;
            if (LevelFiles.Adopt(chosen, levelVersion) is not { } name)
            {
                page.Guide.Say(Utils.GetLoc("Editor_Damaged"));
                return;
            }
            var before = (levelName, hasUnsavedWork, hasOwnFile);
            Rename(name);
            StartRoutine(LoadLevelRoutine(mayRestore));
            // It cannot be read: the present one stays, with its own name.
            if (!isLoading)
                (levelName, hasUnsavedWork, hasOwnFile) = before;
            page.ShowName();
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
        if (sinceKept < KeepsEvery || !HasUnsavedWork || isLoading || IsWaitingForDisk || currentCamType != CameraType.TOP_VIEW)
            return;
        KeepUnsavedWork();
        isKeptForCrash = true;
    }

    private void KeepUnsavedWork()
    {
        sinceKept = 0;
        VelornSave.FinishWritingLevel();
        // What an earlier visit left there was not asked for yet: it becomes a level like all others.
        if (HasUnsavedFile && !isFromUnsaved)
            LevelFiles.Adopt(UnsavedStem + SaveFiles.LevelExtension, levelVersion);
        LevelDocument.WriteUnsaved(this);
        VelornSave.RequestToSaveEditor(UnsavedStem);
    }

    /// <summary>The player was asked. What came back from an earlier visit must not come back once more, as it was then.</summary>
    internal void GiveUpUnsavedWork()
    {
        if (isFromUnsaved)
            SaveFiles.Delete(UnsavedStem + SaveFiles.LevelExtension);
        (isFromUnsaved, hasUnsavedWork) = (false, false);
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
        if (isLoading)
            return;
        if (objectsPlaced.Count == 0)
        {
            page.Guide.Say(Utils.GetLoc("Editor_NoFloorAtStart"));
            return;
        }
        newsOfSaving = "";
        if (HasOpenFile && keepsEarlier)
        {
            // Whoever only plays another player's level leaves it as it is.
            if (!hasUnsavedWork)
            {
                page.Guide.Saved("");
                return;
            }
            hasOwnFile = LevelFiles.KeepEarlier(LevelStem);
            newsOfSaving = Utils.GetLoc("Editor_EarlierStays");
        }
        if (!hasOwnFile && NameToSave is var name && name != levelName)
        {
            Rename(name);
            newsOfSaving = name;
        }
        (hasOwnFile, keepsEarlier) = (true, false);
        LevelDocument.Write(this);
        VelornSave.RequestToSaveEditor(LevelStem);
        IsWaitingForDisk = !VelornSave.FinishWritingLevel();
        if (IsWaitingForDisk)
            hasUnsavedWork = true;
        else
            Saved();
    }

    /// <summary>The file stands.</summary>
    private void Saved()
    {
        hasUnsavedWork = false;
        LevelFiles.MarkAsOwn(LevelStem);
        LevelFiles.LastName = levelName;
        // Saved under its own name now, so delete the file of unsaved work.
        if (isFromUnsaved)
            SaveFiles.Delete(UnsavedStem + SaveFiles.LevelExtension);
        isFromUnsaved = false;
        ForgetKeptWork();
        page.ShowName();
        page.Guide.Saved(newsOfSaving);
    }

    /// <summary>The store tries again and again. Once that succeeds, the level's present state follows.</summary>
    private void TellWhenWritten()
    {
        if (!IsWaitingForDisk || VelornSave.IsLevelWaiting)
            return;
        IsWaitingForDisk = false;
        SaveLevel();
    }

    /// <summary>Opens the last save without a question.</summary>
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
        GiveUpUnsavedWork();
        isFromUnsaved = unsaved != null;
        hasOwnFile = unsaved == null || unsaved.IsChangeOf(LevelStem);
        keepsEarlier = isFromUnsaved || !LevelFiles.IsOwn(LevelStem);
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
            topViewCam.Object.SetPose(level.CameraPlace, Angles.FromEuler(level.CameraAngles));
            foreach (var some in objectsPlaced.Values.ToArray().Chunk(CreatedAtOnce))
            {
                CreateObjectsBasedOnDictionary(some);
                yield return Wait.NextFrame;
            }
            ShowLevel();
            RefreshConnectionDisplay();
            HookEventsFromConnections();
            hasUnsavedWork = isFromUnsaved;
            if (!isFromUnsaved)
                LevelFiles.LastName = levelName;
            page.Guide.Loaded(objectsPlaced.Count, level.LeftOut);
        }
        finally
        {
            isLoading = false;
        }
    }

    /// <summary>Puts all objects back into their initial state. Those that may have changed are built anew.</summary>
    /// <param name="takesTime">Very many are spread over several frames, during which nothing can be built.</param>
    private void RebuildObjects(bool takesTime = true)
    {
        RemoveAllEventsInScene();
        List<EditorObjectInfo> changed = [];
        foreach (var info in objectsPlaced.Values)
        {
            if (present.GetValueOrDefault(info.objectName) is { Kind.IsFixed: true } placed)
            {
                placed.Object.SetActive(true);
                placed.Object.Get<DisableBoxColliderInGame>()!.Swap(goingInGame: false);
                continue;
            }
            if (present.Remove(info.objectName, out var old))
                old.Object.DestroyNow();
            changed.Add(info);
        }
        isRebuilding = true;
        rebuilding = StartRoutine(Rebuild(changed.Chunk(takesTime ? CreatedAtOnce : int.MaxValue)));
    }

    private IEnumerator<Wait> Rebuild(IEnumerable<EditorObjectInfo[]> parts)
    {
        var isFirst = true;
        try
        {
            foreach (var some in parts)
            {
                if (!isFirst)
                    yield return Wait.NextFrame;
                isFirst = false;
                CreateObjectsBasedOnDictionary(some);
            }
        }
        finally
        {
            isRebuilding = false;
        }
        RefreshConnectionDisplay();
        HookEventsFromConnections();
    }

    private void CreateObjectsBasedOnDictionary(IEnumerable<EditorObjectInfo> objects)
    {
        foreach (var info in objects)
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
        StopRoutine(rebuilding);
        (rebuilding, isRebuilding) = (null, false);
        foreach (var placed in present.Values)
            placed.Object.DestroyNow();
        present.Clear();
    }
}
