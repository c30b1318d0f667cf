namespace Velorn.Game.Services;

/// <summary>Callers rely on it that no answer comes before their request has returned.</summary>
internal static class Answers
{
    public static void Later(Action answer) => AchievementsController.Instance.StartRoutine(NextFrame(answer));

    private static IEnumerator<Wait> NextFrame(Action answer)
    {
        yield return Wait.NextFrame;
        answer();
    }
}
