namespace Velorn.Game.Player;

/// <summary>Where the player starts: at the saved checkpoint, or at the level's own start.</summary>
public sealed partial class Controls
{
    /// <summary>How far below a spawn point to look for the ground.</summary>
    private const float SpawnProbeLength = 4;

    internal void InitializeLevel()
    {
        InitializeSaveObjectsAfterLevelLoad();
        var saved = Journey.Checkpoint;
        SceneObject? spawn = null;
        if (Journey.IsAtStart)
            SpawnAtStart();
        else
            spawn = SpawnAtCheckpoint(saved);
        respawn.Arrive();
        PrepareChapter();
        if (spawn.Exists())
            spawn.GetInParents<CheckpointController>()?.OnPlayerSpawnedHere();
        if (FrontEnd != null && Journey.IsAtStart || Journey.Level.IsContinuation)
            PlayTimes.Current.Begin(Journey.Level);
        isInitialShowStats = true;
    }

    private SceneObject? SpawnAtCheckpoint(string name)
    {
        guiController?.CancelCalls(nameof(GUIController.FadeInAtStart));
        Journey.Stay.Load();

        var checkpoints = World.Find("Checkpoints");
        var checkpoint = checkpoints?.FindChild(name) ?? checkpoints?.FindChild(Journey.StartCheckpoint);
        var spawn = checkpoint?.FindChild("Spawn") ?? checkpoint;
        if (!spawn.Exists())
            return null;
        place.Begin(place.OnGroundBelow(spawn.Position, SpawnProbeLength), spawn.Rotation);
        if (!SkipsLessons)
            StartRoutine(respawn.Run());
        return spawn;
    }

    private void SpawnAtStart()
    {
        var isNewGame = IsLaunchingNewGame && Journey.Level.BeginsStory;
        // As at any other checkpoint.
        var wakes = Respawn.ComesFromDeath && Journey.Level.IsStory && !isNewGame && !SkipsLessons;
        if (World.Find("Checkpoints/" + Journey.StartCheckpoint) is { } start)
            place.Begin(wakes ? place.OnGroundBelow(start.Position, SpawnProbeLength) : start.Position, start.Rotation);
        hasArrived = true;
        if (isNewGame)
            BeginNewGame();
        else if (wakes)
            StartRoutine(respawn.Run());
        ShowChapterTextSoon(isNewGame);
    }

    private void BeginNewGame()
    {
        DeveloperMode.WasUsed = false;
        Journey.Stay.Forget();
        GameProgress.DeathsIn(currentLevel).Value = 0;
        GameProgress.Dialog.Value = 0;
        GameProgress.Ammo.Value = 1;
        currentDialogID = 0;
        if (SkipsLessons)
            return;
        PlayTimes.Current.Stop();
        CallLater(nameof(StartIntro), 0.1f);
        buttons.AllowPause(false);
        PlayCameraClip("NewGameIntro");
        control.Take(HeldBy.Intro);
        Hud.ShowTouchControls(false);
    }

    private void ShowChapterTextSoon(bool isNewGame)
    {
        // No title after a death, or in the level editor.
        if (Respawn.ComesFromDeath || Journey.Level.IsContinuation || Journey.Level.Kind == LevelKind.Editor)
        {
            CallLater(nameof(ShowMobileControlsNow), 1);
            CallLater(nameof(AllowAndShowPauseButton), 0.5f);
        }
        else if (Journey.Level.BeginsStory)
        {
            guiController?.CallLater(nameof(GUIController.ShowChapterText), isNewGame && SkipsLessons ? 1 : 7);
        }
        else
        {
            guiController?.CallLater(nameof(GUIController.ShowChapterText), 1);
            CallLater(nameof(ShowMobileControlsNow), 2);
        }
    }

    internal void PlayCameraClip(string clip)
    {
        if (view.Head.Get<ClipPlayer>() is not { } clips)
            return;
        clips.Culling = ClipCulling.Always;
        clips.Play(clip);
    }

    /// <summary>Removes the checkpoints before the saved one.</summary>
    public void DestroyPreviousCheckpoints()
    {
        if (developerMode.IsOn || Session.IsDeveloping || FrontEnd == null)
            return;
        if (World.Find("Checkpoints") is not { } checkpoints || checkpoints.FindChild(Journey.Checkpoint) is not { } saved
            || saved.Name is Journey.StartCheckpoint or Journey.EndCheckpoint)
            return;
        foreach (var checkpoint in checkpoints.Children)
        {
            if (checkpoint == saved)
                break;
            if (checkpoint.Name is Journey.StartCheckpoint or Journey.EndCheckpoint or "LastCheckPoint")
                continue;
            // At once: whoever comes back close to it would pass it in this very frame.
            checkpoint.SetActive(false);
            checkpoint.Destroy();
        }
    }
}
