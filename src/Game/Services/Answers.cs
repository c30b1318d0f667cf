namespace Velorn.Game.Services;

/// <summary>Delays answers to a later frame: callers rely on getting none before their request returns.</summary>
internal static class Answers
{
    public static void Later(Action answer) => AchievementsController.Instance.StartRoutine(NextFrame(answer));

    private static IEnumerator<Wait> NextFrame(Action answer)
    {
        yield return Wait.NextFrame;
        answer();
    }
}
