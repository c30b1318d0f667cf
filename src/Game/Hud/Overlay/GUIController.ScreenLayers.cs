namespace Velorn.Game.Hud;

/// <summary>
/// The first touch lessons: highlight the half of the screen for walking or looking, with a text. With keys or a gamepad,
/// a tutorial card is shown instead.
/// </summary>
public sealed partial class GUIController
{
    public string activeScreenLayer = "";

    private float screenLayerAlpha;
    private bool screenLayerFadeOut;
    private bool isLayerDrawn;

    /// <summary>The highlighted part of the screen's width, from 0 to 1.</summary>
    private (float From, float To) layerZone;

    private string layerTitleToShow = "";
    private string layerTextToShow = "";

    /// <param name="type">"Moving", "Camera" or "Gun".</param>
    public void ShowScreenLayer(string type)
    {
        activeScreenLayer = type;
        screenLayerAlpha = 0;
        screenLayerFadeOut = isLayerDrawn = false;
        layerTitleToShow = TextFor(type + "_Title", type + "_Title_Mobile");
        layerTextToShow = TextFor(type, type + "_Mobile");
        switch (type)
        {
            case "Moving" or "Camera" when SecondRun.IsOn:
                // She has just said that she won't tell him how to walk.
                break;
            case "Moving" or "Camera" when DeviceInUse.IsTouch:
                isLayerDrawn = true;
                // Left-handed players walk on the right.
                layerZone = type == "Moving" != OptionsController.isLeftHanded ? (0, ControlPlaces.LeftPart) : (ControlPlaces.LeftPart, 1);
                break;
            case "Moving":
                InGameUIManager.Instance.ShowTutorial(InGameUIManager.Tutorials.Moving);
                break;
            case "Camera" when !OptionsController.disableCutscenes && !OptionsController.speedRunMode:
                InGameUIManager.Instance.ShowTutorial(InGameUIManager.Tutorials.Camera);
                break;
            case "Gun" when !OptionsController.shootsByButton:
                InGameUIManager.Instance.ShowTutorial(InGameUIManager.Tutorials.TAZER);
                break;
        }
    }

    internal void ShowMovingLayerNow() => ShowScreenLayer("Moving");

    public void HideScreenLayer(string type)
    {
        if (activeScreenLayer != type || type == "")
            return;
        activeScreenLayer = "";
        screenLayerFadeOut = true;
        InGameUIManager.Tutorials? card = type switch
        {
            "Gun" => InGameUIManager.Tutorials.TAZER,
            "Moving" when !DeviceInUse.IsTouch => InGameUIManager.Tutorials.Moving,
            "Camera" when !DeviceInUse.IsTouch => InGameUIManager.Tutorials.Camera,
            _ => null,
        };
        if (card != null)
            InGameUIManager.Instance.HideTutorial(card.Value, true);
    }

    public void SetLayerScreenText(string newText) => layerTextToShow = TextFor(newText + "_Layer", newText + "_Layer_Mobile");

    /// <summary>The text for the device in use, or else the one for touch.</summary>
    private string TextFor(string key, string otherwise)
    {
        var texts = World.Texts;
        key += DeviceInUse.TextEnding;
        return texts.Has(key) ? texts.Get(key) : texts.Has(otherwise) ? texts.Get(otherwise) : "";
    }

    private void StepScreenLayer()
    {
        if (!isLayerDrawn)
            return;
        screenLayerAlpha = Smoothing.MoveTowards(screenLayerAlpha, screenLayerFadeOut ? 0 : 1, (screenLayerFadeOut ? 4 : 2) * Time.Delta);
        isLayerDrawn = !screenLayerFadeOut || screenLayerAlpha > 0;
    }

    private void DrawScreenLayer(ImmediateDrawing draw)
    {
        if (!isLayerDrawn || PlayerControl.Instance is { IsInMiniGame: true })
            return;
        var (width, height) = (draw.Width, draw.Height);
        var (left, room) = (layerZone.From * width, (layerZone.To - layerZone.From) * width);
        draw.Tint = Colour.White.WithAlpha(screenLayerAlpha);
        draw.Fill(new Rect(left, 0, room, height), Theme.Ink.WithAlpha(0.6f));
        draw.Tint = Theme.Green.WithAlpha(screenLayerAlpha);
        // Below the tasks, which may have three lines.
        draw.Text(new Rect(left, height * 0.22f, room, height / 10), layerTitleToShow, new TextStyle(Theme.DisplayFont, MathF.Floor(width / 34)));
        draw.Tint = Colour.White.WithAlpha(screenLayerAlpha);
        draw.Text(new Rect(left, height * 0.33f, room, height / 3), layerTextToShow, new TextStyle(Theme.TextFont, MathF.Floor(width / 45)));
        draw.Tint = Colour.White;
    }
}
