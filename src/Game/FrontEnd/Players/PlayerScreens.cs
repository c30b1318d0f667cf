using Velorn.Game.Services.Local;

namespace Velorn.Game.FrontEnd;

/// <summary>Shows the local games service's screens as pages of the front-end.</summary>
public sealed class PlayerScreens(LocalGamesService service) : IServiceScreens
{
    public void ShowAchievements() => MenuController.GetInstance()?.pages.Open<AchievementsPage>();

    public void ShowLeaderboard(string leaderboard, ScoreSpan span)
    {
        if (MenuController.GetInstance() is not { } menu)
            return;
        menu.pages.Open<BestTimesPage>();
        menu.pages.Of<BestTimesPage>().Choose(leaderboard, span);
    }

    public void PickSlot(string title, int most, Action<ServiceStatus, SavedGameSlot?> answer)
    {
        if (MenuController.GetInstance() is { } menu)
            service.ListSlots((_, slots) => menu.pages.Of<PlayersPage>().Pick(slots, answer));
        else
            answer(ServiceStatus.Failed, null);
    }

    /// <summary>Found at the start already, before there is a page to tell it on.</summary>
    public void TellDamaged(IReadOnlyList<string> files) => AchievementsController.Instance.StartRoutine(TellInMenu(string.Join(", ", files)));

    private static IEnumerator<Wait> TellInMenu(string files)
    {
        yield return Wait.Until(() => MenuController.GetInstance() != null);
        MenuController.GetInstance()!.questions.Tell(new Question("LostPlace_Title", Utils.GetLoc("DamagedPlayer", files)) { Buttons = [ButtonController.Type.OK] });
    }

    public void Announce(string achievement) => InGameUIManager.Instance.achievementCard.Announce(achievement);
}
