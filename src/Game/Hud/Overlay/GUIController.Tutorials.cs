namespace Velorn.Game.Hud;

/// <summary>A line of text that slides in from below.</summary>
public sealed partial class GUIController
{
    public string activeTutorial = "";

    private string tutorialStringToShow = "";

    /// <summary>Seconds. Long enough to be read, even if the player moves on at once.</summary>
    private const float ShortestStay = 4.5f;
    private float tutorialStays;

    /// <summary>0 is below the screen, 1 is fully visible.</summary>
    private float tutorialPlace;

    /// <param name="stringToShow">The text itself.</param>
    /// <param name="freezeGame">Ignored.</param>
    public void ShowTutorial(string type, string stringToShow, bool freezeGame)
    {
        if (type is "HealthBar" or "Jump")
            return;
        if (type == "Moving")
        {
            CallLater(nameof(ShowMovingLayerNow), 1.5f);
            return;
        }
        (tutorialPlace, tutorialStays) = (0, ShortestStay);
        (activeTutorial, tutorialStringToShow) = (type, stringToShow);
    }

    public void RemoveTutorial(string type)
    {
        if (activeTutorial == type)
            activeTutorial = "";
    }

    public bool IsActiveTutorial(string type) => activeTutorial == type;

    private void StepTutorial()
    {
        tutorialStays -= Time.Delta;
        tutorialPlace = Smoothing.MoveTowards(tutorialPlace, activeTutorial != "" || tutorialStays > 0 ? 1 : 0, Time.Delta / 0.6f);
        InGameUIManager.Instance.subtitles.ShowLesson(tutorialStringToShow, PlayerControl.Instance is { IsInCinematic: true } ? 0 : tutorialPlace);
    }
}
