namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>Narrow enough to end before the subtitles.</summary>
    private const float BarWidth = 270;

    /// <summary>So that both are read on snow as well, and where all is white.</summary>
    internal static Colour BarGround(bool isWhitePlace) => Theme.Ink.WithAlpha(isWhitePlace ? 0.85f : 0.4f);

    /// <summary>Health in the corner, with the others above it.</summary>
    private static void AddBars(InGameUIManager manager, HudPlaces places)
    {
        (manager.healthObject, manager.healthGround, manager.healthSlider) = AddBar("Health", "Health", 16);
        manager.healthSign = manager.healthObject.FindChild("Sign")!.Get<Sprite>()!;
        (manager.fuelObject, manager.fuelGround, manager.fuelSlider) = AddBar("Fuel", "Fuel", 74);
        (manager.hoverGaugeObj, manager.hoverGround, manager.hoverGaugeSlider) = AddBar("Hover", "ChevronUp", 132);

        (SceneObject, Sprite, ProgressBar) AddBar(string name, string sign, float y)
        {
            var bar = AddElement(manager, places.BottomLeft, name, 0, y);
            var width = 64 + BarWidth;
            var ground = bar.AddSprite("Ground", "Track", new Vector2(width + 28, 40), BarGround(isWhitePlace: false), new Vector2(width / 2, 0));
            bar.AddSprite("Sign", sign, new Vector2(44, 44), Theme.Bone, new Vector2(22, 0));
            return (bar, ground, bar.AddProgressBar("Bar", new Vector2(BarWidth, 14), new Vector2(64 + BarWidth / 2, 0)));
        }
    }
}
