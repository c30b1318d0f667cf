namespace Velorn.Game.Levels;

/// <summary>Counts the finished bonus rooms of each level.</summary>
internal static class BonusRooms
{
    public static void Mark(int level, int room, bool isDone)
    {
        var saved = GameProgress.IsBonusRoomDone(level, room);
        if (isDone && !saved.Value)
            GameProgress.BonusRoomsIn(level).CountUp();
        saved.Value = isDone;
    }
}
