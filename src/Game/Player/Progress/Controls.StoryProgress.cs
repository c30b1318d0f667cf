namespace Velorn.Game.Player;

/// <summary>Counts bonus rooms, and shows the log of the last chapter.</summary>
public sealed partial class Controls
{
    /// <summary>The cinematic of chapter 5 that shows the log.</summary>
    public SceneObject? logAppearKine;

    public void SetBonusRoomCompletedState(int _level, int _id, bool _completedState)
    {
        var room = GameProgress.IsBonusRoomDone(_level, _id);
        if (_completedState && !room.Value)
            GameProgress.BonusRoomsIn(_level).CountUp();
        room.Value = _completedState;
    }

    internal void LogAppearLevel5()
    {
        if (!logAppearKine.Exists())
            return;
        logAppearKine.Get<KineScript>()?.Play();
        logAppearKine = null;
    }
}
