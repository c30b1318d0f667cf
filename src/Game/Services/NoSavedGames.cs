namespace Velorn.Game.Services;

/// <summary>A desktop has no such account: nothing can be opened, and the game goes on with its own file.</summary>
internal sealed class NoSavedGames : ISavedGames
{
    public void Open(string fileName, Action<SavedGameSlot?> answer) => Later(() => answer(null));

    public void Commit(SavedGameSlot slot, byte[] data, string description, TimeSpan playTime, Action<bool> answer) =>
        Later(() => answer(false));

    private static void Later(Action answer) => AchievementsController.Instance.StartRoutine(NextFrame(answer));

    private static IEnumerator<Wait> NextFrame(Action answer)
    {
        yield return Wait.NextFrame;
        answer();
    }
}
