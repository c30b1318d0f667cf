namespace Velorn.Game.Editor;

/// <summary>
/// Playing the level in place, and walking through it while one edits. Each time a new player comes, as into any level:
/// nothing that happened to the last one is left. What was played with is made again from the level.
/// </summary>
public sealed partial class LevelEditorController
{
    /// <summary>Brings a player to the level's start.</summary>
    public Func<Controls> MakePlayer = null!;

    public void ToggleRealPlayMode()
    {
        if (currentState == LevelEditorState.REAL_PLAY)
            ReturnToEditModeThirdPersonFromRealPlay();
        else if (!isLoading)
            StartRealPlayMode();
    }

    /// <summary>The eye in the level, or over it. What was pushed about meanwhile stands in its place again.</summary>
    public void ToggleCameraType()
    {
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
            SetCameraType(CameraType.TOP_VIEW);
            RebuildObjects();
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
        SaveLevel();
        SetCameraType(CameraType.FIRST_PERSON);
        currentState = LevelEditorState.REAL_PLAY;
        page.Guide.Played();
    }

    public void PrepareCharacterForRealPlay()
    {
        var last = Controls.Instance;
        MakePlayer();
        last?.Object.Root.DestroyNow();
        StartRoutine(EquipPlayer());
    }

    /// <summary>What he comes with he gets once the level has begun for him.</summary>
    private IEnumerator<Wait> EquipPlayer()
    {
        yield return Wait.NextFrame;
        if (currentCamType == CameraType.TOP_VIEW || Controls.Instance is not { } player)
            yield break;
        if (!player.debug)
            player.ToggleDevMode();
        player.ReloadTaserClip();
        // Flying through walls is for looking round, not for playing.
        player.ForceGodMode(currentState == LevelEditorState.EDITING_FIRST_PERSON);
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
        if (objectsPlaced.Count > 0)
            RebuildObjects();
        else
            LoadLevel();
    }

    /// <summary>He stays, as nothing can be paused without one, but he neither sees nor acts.</summary>
    private static void LetPlayerRest()
    {
        if (Controls.Instance is not { } player)
            return;
        if (player.debug)
            player.ToggleDevMode();
        player.SetPlayerHasBloc(false);
        player.CancelAllCalls();
        player.Object.Root.SetActive(false);
        Controls.CancelAllFades();
        InGameUIManager.Instance.Init();
        InGameUIManager.Instance.HideRespawnHint();
    }
}
