namespace Velorn.Game.Editor;

/// <summary>
/// Playing the level in the editor, and walking through it while editing. Each time, a new player is created, so
/// nothing is left from the previous run, and changed objects are rebuilt from the level's data.
/// </summary>
public sealed partial class LevelEditorController
{
    /// <summary>Creates a player at the level's start.</summary>
    public Func<Controls> MakePlayer = null!;

    public void ToggleRealPlayMode()
    {
        if (currentState == LevelEditorState.REAL_PLAY)
            ReturnToEditModeThirdPersonFromRealPlay();
        else if (!isLoading)
            StartRealPlayMode();
    }

    /// <summary>Switches between walking and flying. Things that were moved meanwhile are put back.</summary>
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

    /// <summary>Equips the player after his own initialisation.</summary>
    private IEnumerator<Wait> EquipPlayer()
    {
        yield return Wait.NextFrame;
        if (currentCamType == CameraType.TOP_VIEW || Controls.Instance is not { } player)
            yield break;
        if (!player.debug)
            player.ToggleDevMode();
        player.ReloadTaserClip();
        // Flying through walls is only possible while editing.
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

    /// <summary>The player stays, because pausing needs one, but he is hidden and inactive.</summary>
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
