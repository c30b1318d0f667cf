namespace Velorn.Game.Hud;

/// <summary>A line of advice that slides up from below the screen.</summary>
public sealed partial class GUIController
{
    /// <summary>How far it comes up, of the height of the screen.</summary>
    private const float Rise = 0.25f;

    public string activeTutorial = "";

    private string tutorialStringToShow = "";

    /// <summary>0 below the screen, 1 in its place.</summary>
    private float tutorialPlace;

    /// <param name="stringToShow">The text itself.</param>
    /// <param name="freezeGame">Plays no part.</param>
    public void ShowTutorial(string type, string stringToShow, bool freezeGame)
    {
        if (type is "HealthBar" or "Jump")
            return;
        if (type == "Moving")
        {
            CallLater(nameof(ShowMovingLayerNow), 1.5f);
            return;
        }
        tutorialPlace = 0;
        (activeTutorial, tutorialStringToShow) = (type, stringToShow);
    }

    public void RemoveTutorial(string type)
    {
        if (activeTutorial == type)
            activeTutorial = "";
    }

    public bool IsActiveTutorial(string type) => activeTutorial == type;

    private void StepTutorial() => tutorialPlace = Smoothing.MoveTowards(tutorialPlace, activeTutorial != "" ? 1 : 0, Time.Delta / 0.6f);

    private void DrawTutorial(ImmediateDrawing draw)
    {
        if (tutorialPlace <= 0)
            return;
        var area = new Rect(0, draw.Height * (1 - Rise * Easing.Apply(Ease.Out, tutorialPlace)), draw.Width, draw.Height / 9);
        draw.Fill(area, Theme.Ink.WithAlpha(0.7f));
        draw.Tint = Theme.Bone;
        draw.Text(area, tutorialStringToShow, new TextStyle(Theme.TextFont, MathF.Floor(draw.Width / 45)));
        draw.Tint = Colour.White;
    }
}
