namespace Velorn.Game.Editor;

/// <summary>
/// The level editor: levels are built from a palette and can be played in place. This file has its states and its update;
/// other topics have their own files.
/// </summary>
public sealed partial class LevelEditorController : Component
{
    public enum LevelEditorState { EDITING_FIRST_PERSON, EDITING_THIRD_PERSON, REAL_PLAY, NOT_IN_LEVEL_EDITOR }

    public enum CameraType { TOP_VIEW, FIRST_PERSON }

    /// <summary>The grid's plane is at the height of the floor tiles' underside.</summary>
    private const float PlaneBelowGrid = 0.14f;

    private static LevelEditorController? instance;

    /// <summary>Not reset when the editor is left: check <see cref="Instance"/> first.</summary>
    public static LevelEditorState currentState = LevelEditorState.NOT_IN_LEVEL_EDITOR;

    /// <summary>All things that can be placed, in the palette's order.</summary>
    public IReadOnlyList<Placeable> allSourceObjects = [];

    public Camera topViewCam = null!;
    public SceneObject onlyWhileEditing = null!;
    public SceneObject invisibleWall = null!;

    /// <summary>A plain surface below the lowest floor.</summary>
    public SceneObject board = null!;
    public SceneObject playerPlacedObjectsHolder = null!;
    public EditorPage page = null!;

    public CameraType currentCamType;

    public static LevelEditorController? Instance => instance.Exists() ? instance : null;

    public static bool IsEditing => Instance != null && currentState != LevelEditorState.REAL_PLAY;

    private static bool IsPaused => PlayerControl.Instance is { IsPaused: true } || Session.IsLeaving;

    protected override void OnCreate()
    {
        instance = this;
        currentState = LevelEditorState.EDITING_THIRD_PERSON;
        // What is built now is something new: with the last level's name, that one would seem to be lost.
        levelName = LevelFiles.FreeName(LevelFiles.LastName is { Length: > 0 } last ? last : FirstName, levelVersion);
    }

    protected override void OnStart()
    {
        page.ShowName();
        SetDesiredObjectToPlace(allSourceObjects[0]);
        SetCameraType(CameraType.TOP_VIEW);
    }

    protected override void OnDestroy()
    {
        ForgetPreview();
        ForgetKeptWork();
        ShowHud(true);
    }

    protected override void OnFrame()
    {
        ShowHud(currentCamType == CameraType.FIRST_PERSON || Session.IsLeaving);
        page.Show(!IsPaused && currentCamType == CameraType.TOP_VIEW);
        if (IsPaused)
        {
            HidePreview();
            return;
        }
        BeginAgainIfAsked();
        KeepUnsavedWorkAtTimes();
        TellWhenWritten();
        UpdatePointer();
        if (page.IsWindowOpen || IsBusy)
            return;
        if (currentCamType == CameraType.TOP_VIEW)
            World.Input.CapturesPointer = false;
        ReadFunctionKeys();
        if (!World.Interface.IsTyping)
            ReadKeys();
        if (currentCamType != CameraType.TOP_VIEW)
            return;
        MovePreview();
        ShowPreviewWhereItFits();
        Highlight();
        ShowFollowedCables();
        StepConnection();
        PlaceWhileAsked();
        if (World.Input.Mouse.WasReleased(MouseButton.Left))
            ignoreNextMouseInput = false;
        StepCamera();
        if (!isOverUI && !isCreatingConnection)
            ReadClicks();
    }

    public void SetCameraType(CameraType newCamType)
    {
        currentCamType = newCamType;
        page.Guide.Forget();
        var isTop = newCamType == CameraType.TOP_VIEW;
        invisibleWall.SetActive(isTop);
        onlyWhileEditing.SetActive(isTop);
        topViewCam.Object.SetActive(isTop);
        OpenRoof();
        if (isTop)
        {
            isHeldFromPlay = true;
            LetPlayerRest();
            World.Input.CapturesPointer = false;
            currentState = LevelEditorState.EDITING_THIRD_PERSON;
        }
        else
        {
            HidePreview();
            RemoveHighlightFromHoveredObject();
            PrepareCharacterForRealPlay();
            World.Input.CapturesPointer = true;
            currentState = LevelEditorState.EDITING_FIRST_PERSON;
            InitializeObjectsForRealPlay();
        }
    }

    /// <summary>They write nothing, so they act while the player writes too.</summary>
    private void ReadFunctionKeys()
    {
        var keys = World.Input.Keyboard;
        if (currentState != LevelEditorState.REAL_PLAY)
        {
            if (keys.WasPressed(Key.F5))
                Command(SaveLevel);
            if (keys.WasPressed(Key.F6))
                Command(() => UploadToFTP(LevelStem));
            if (keys.WasPressed(Key.F9))
                OpenLastSave();
            if (keys.WasPressed(Key.F10))
                Command(() => DownloadLevelFromServer(LevelStem));
            if (keys.WasPressed(Key.F3))
                ToggleCameraType();
        }
        if (keys.WasPressed(Key.F2))
            ToggleRealPlayMode();
    }

    /// <summary>For what needs the level's name, which may just have been typed.</summary>
    internal void Command(Action action)
    {
        if (page.TakeName())
            action();
    }

    private void ReadKeys()
    {
        var keys = World.Input.Keyboard;
        if (keys.WasPressed(Key.Delete) && currentCamType == CameraType.TOP_VIEW)
            DeleteSelectedOrBelowCursor();
        var notches = keys.IsHeld(Key.Space) && currentCamType == CameraType.TOP_VIEW ? World.Input.Mouse.Notches : 0;
        if (keys.WasPressed(Key.UpArrow) || notches > 0)
            SwitchToUpperGridHeight();
        else if (keys.WasPressed(Key.DownArrow) || notches < 0)
            SwitchToLowerGridHeight();
        snapToGrid = !keys.IsHeld(Key.G);
    }

    /// <summary>The game's HUD is hidden while building.</summary>
    private static void ShowHud(bool isShown) => InGameUIManager.Instance.m_inGameUICamera.Enabled = isShown;
}
