namespace Velorn.Game.Editor;

/// <summary>
/// Playing the level in the editor, and walking through it while editing. Each time, a new player is created, so
/// nothing is left from the previous run, and changed objects are rebuilt from the level's data.
/// </summary>
public sealed partial class LevelEditorController
{
    /// <summary>Creates a player at the level's start.</summary>
    public Func<Controls> MakePlayer = null!;

    /// <summary>Where he starts.</summary>
    public Vector3 playerStart;

    private bool beginsAgain;

    /// <summary>What he had taken before he died, and gets again.</summary>
    private bool keepsTaser, keepsJetPack;

    /// <summary>Whether something lies under the start. Floors that are hidden count too.</summary>
    private bool HasFloorAtStart => present.Values.Any(placed => placed.Kind.IsTouchedAsBuilt && placed.Object.Position.Y < playerStart.Y
        && Vector3.Abs(placed.Object.Position - playerStart) is var away && away.X < placed.WorldSize.X / 2 && away.Z < placed.WorldSize.Z / 2);

    public void ToggleRealPlayMode()
    {
        if (currentState == LevelEditorState.REAL_PLAY)
            ReturnToEditModeThirdPersonFromRealPlay();
        else if (!IsBusy && HasFloorAtStart)
            StartRealPlayMode();
        else if (!IsBusy)
            page.Guide.Say(Utils.GetLoc("Editor_NoFloorAtStart"));
    }

    /// <summary>After a death, everything is as at the beginning. Done in the next frame, as the player himself asks for it.</summary>
    public void BeginAgain() => beginsAgain = true;

    private void BeginAgainIfAsked()
    {
        if (!beginsAgain)
            return;
        beginsAgain = false;
        if (currentState != LevelEditorState.REAL_PLAY)
            return;
        (keepsTaser, keepsJetPack) = PlayerBelongings.Instance is { } had ? (had.HasTaser, had.HasJetPack) : default;
        LetPlayerRest();
        RebuildObjects(takesTime: false);
        SetCameraType(CameraType.FIRST_PERSON);
        currentState = LevelEditorState.REAL_PLAY;
    }

    /// <summary>Switches between walking and flying. Things that were moved meanwhile are put back.</summary>
    public void ToggleCameraType()
    {
        if (isRebuilding)
            return;
        if (currentState == LevelEditorState.REAL_PLAY)
        {
            ReturnToEditModeThirdPersonFromRealPlay();
        }
        else if (currentCamType == CameraType.TOP_VIEW)
        {
            ObjectViewer.viewedObject = null;
            SetCameraType(CameraType.FIRST_PERSON);
        }
        else
        {
            RebuildObjects();
            SetCameraType(CameraType.TOP_VIEW);
        }
    }

    private void StartRealPlayMode()
    {
        RemoveAllEventsInScene();
        HookEventsFromConnections();
        CancelCurrentConnectionCreation();
        RemoveAllConnectionLinesVisuals();
        ObjectViewer.viewedObject = null;
        RemoveHighlightFromHoveredObject();
        if (page.HasName)
            SaveLevel();
        SetCameraType(CameraType.FIRST_PERSON);
        currentState = LevelEditorState.REAL_PLAY;
        page.Guide.Played(isSaved: page.HasName && !hasUnsavedWork);
    }

    public void PrepareCharacterForRealPlay()
    {
        var last = Controls.Instance;
        MakePlayer();
        last?.Object.Root.DestroyNow();
        StartRoutine(EquipPlayer());
    }

    /// <summary>Equips the player after his own initialisation.</summary>
    private IEnumerator<Wait> EquipPlayer()
    {
        yield return Wait.NextFrame;
        if (currentCamType == CameraType.TOP_VIEW || Controls.Instance is not { } player)
            yield break;
        if (!player.developerMode.IsOn)
            player.developerMode.Toggle();
        player.ReloadTaserClip();
        // Flying through walls is only possible while editing.
        player.developerMode.BecomeGhost(currentState == LevelEditorState.EDITING_FIRST_PERSON);
        if (keepsTaser)
            player.developerMode.GiveTaser();
        if (keepsJetPack)
            player.jetpack.Receive(hasSound: false, isKept: true);
        keepsTaser = keepsJetPack = false;
    }

    private void InitializeObjectsForRealPlay()
    {
        foreach (var placed in present.Values)
        {
            placed.Object.Get<DisableBoxColliderInGame>()?.Swap(goingInGame: true);
            foreach (var weight in placed.Object.GetAllInChildren<RigidBody>())
                weight.IsKinematic = false;
        }
    }

    public void ReturnToEditModeThirdPersonFromRealPlay()
    {
        StopRealPlayMode();
        SetCameraType(CameraType.TOP_VIEW);
        page.BuildTools.OnEnterEditMode();
    }

    public void StopRealPlayMode()
    {
        LetPlayerRest();
        RebuildObjects();
    }

    /// <summary>The player stays, because pausing needs one, but he is hidden and inactive.</summary>
    private static void LetPlayerRest()
    {
        if (Controls.Instance is not { } player)
            return;
        if (player.developerMode.IsOn)
            player.developerMode.Toggle();
        player.SetPlayerHasBloc(false);
        player.CancelAllPlans();
        player.Object.Root.SetActive(false);
        ScreenFade.Clear();
        GUIController.Instance?.ForgetHarm();
        InGameUIManager.Instance.Init();
        InGameUIManager.Instance.HideRespawnHint();
    }
}
