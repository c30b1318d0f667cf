namespace Velorn.Game.Player;

/// <summary>Counts bonus rooms, and the grass tiles on the last chapter's floor.</summary>
public sealed partial class Controls
{
    /// <summary>Tiles for the achievement.</summary>
    private const int AllGrassTiles = 78;

    /// <summary>Tiles with carpet until the log appears.</summary>
    private const int CarpetTilesForLog = 8;

    /// <summary>The cinematic of chapter 5 that shows the log.</summary>
    public SceneObject? logAppearKine;

    internal int numberOfGrassTilesFlipped;
    internal int numberOfGrassTilesWithCarpetFlipped;
    internal bool logAppearCalled;

    public void SetBonusRoomCompletedForCurrentLevel(int _id) => SetBonusRoomCompletedState(currentLevel, _id, true);

    public void SetBonusRoomNotCompletedForCurrentLevel(int _id) => SetBonusRoomCompletedState(currentLevel, _id, false);

    public void SetBonusRoomCompletedState(int _level, int _id, bool _completedState)
    {
        var room = GameProgress.IsBonusRoomDone(_level, _id);
        if (_completedState && !room.Value)
            GameProgress.BonusRoomsIn(_level).CountUp();
        room.Value = _completedState;
    }

    private void FlipGrassTile(SceneObject tile)
    {
        if (tile.Get<ClipPlayer>() is { } clips)
        {
            clips.Play();
            if (tile.Get<BoxCollider>() is { } collider)
                collider.Enabled = false;
            tile.Get<AudioSource>()?.Play();
            UpdateGrassTileAchievement();
            if (tile.Name == "GrassTileWithCarpet")
                numberOfGrassTilesWithCarpetFlipped++;
        }
        if (numberOfGrassTilesWithCarpetFlipped < CarpetTilesForLog || !logAppearKine.Exists() || logAppearCalled)
            return;
        logAppearCalled = true;
        CallLater(nameof(LogAppearLevel5), 1);
    }

    public void UpdateGrassTileAchievement()
    {
        if (++numberOfGrassTilesFlipped < AllGrassTiles)
            return;
        AchievementsController.Instance.Unlock("grassHopper");
        if (debug)
            Log.Info("UNLCOK ALL GRASS TILES");
    }

    internal void LogAppearLevel5()
    {
        if (!logAppearKine.Exists())
            return;
        logAppearKine.Get<KineScript>()?.Play();
        logAppearKine = null;
    }
}
