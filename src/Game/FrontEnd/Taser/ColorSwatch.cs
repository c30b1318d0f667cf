/*
 * Builds one button of the colour page and shows whether its colour is locked or chosen. Build
 * lays out the sample, name and marks and keeps those that change later. The page sets both states
 * through the two setters, and a click is handed back to the page, which decides what happens. The
 * state lives in the marks themselves, so whoever hides a mark also changes what IsLocked or
 * IsActiveSwatch returns.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>One colour to choose on the taser's colour page.</summary>
public sealed class ColorSwatch : Component
{
    public ColorPack.ColorPackType colorType;

    private TaserCustomizationPage page = null!;
    private SceneObject lockedMainObject = null!, activeIndicator = null!;
    private Widget colorSample = null!, colorNameLabel = null!;

    public static ColorSwatch Build(SceneObject parent, ColorPack.ColorPackType colour, Vector2 size, Vector2 at, TaserCustomizationPage page)
    {
        // The number comes first with two digits, such as "04_" before the colour's name.
        var plate = parent.AddButton($"{(int)colour:00}_{colour}", "", size, at).Object;
        // A plate 64 high gives a sample of 40, with 12 free above and below.
        var drop = size.Y - 24;
        var left = -size.X / 2 + Theme.Gap + drop / 2;
        var shown = TaserCustomizationManager.GetTaserColorForType(TaserCustomizationManager.ColorObjectType.TASER, colour);
        // A thin rim keeps dark colours visible on the dark plate.
        var sample = plate.AddSprite("Sample", "Circle", new Vector2(drop), shown, new Vector2(left, 0));
        var rim = plate.AddSprite("Rim", "Ring", new Vector2(drop + 4), Theme.Line, new Vector2(left, 0));
        var label = plate.Caption();
        const float Mark = 30;
        (label.Alignment, label.FontSize, label.Overflow) = (TextAlignment.Left, 24, TextOverflow.Shrink);
        // What remains beside the sample and the mark: on a plate 256 wide, 256 - 40 - 30 = 186,
        // less 2.6 gaps.
        label.Width = size.X - drop - Mark - 2.6f * Theme.Gap;
        // The sample is wider than the mark, so the middle of the free space lies right of the
        // centre: (40 - 30) / 2 + 4 = 9.
        label.Object.LocalPosition = new Vector3((drop - Mark) / 2 + 4, 0, 0);
        label.Reading("ColorName_" + colour);
        var chosen = plate.AddSprite("Chosen", "Check", new Vector2(Mark), Theme.Green, new Vector2((size.X - Mark) / 2 - Theme.Gap * 0.7f, 0));
        // Lies exactly where the check mark lies.
        var locked = plate.AddSprite("Locked", "Lock", new Vector2(Mark), Theme.Dust, new Vector2((size.X - Mark) / 2 - Theme.Gap * 0.7f, 0)).Object;
        if (TaserCustomizationManager.IsSpecialColor(colour))
        {
            // The whole plate looks precious.
            rim.Colour = label.Colour = chosen.Colour = shown;
            plate.Get<Button>()!.NormalColour = Colour.Lerp(Theme.Ink, shown, 0.22f);
        }
        plate.Add<ButtonController>();
        return plate.Add<ColorSwatch>(made =>
        {
            (made.colorType, made.page, made.colorSample, made.colorNameLabel) = (colour, page, sample, label);
            (made.activeIndicator, made.lockedMainObject) = (chosen.Object, locked);
        });
    }

    public bool IsLocked() => lockedMainObject.Active;

    public bool IsActiveSwatch() => activeIndicator.Active;

    public void SetLockedState(bool _newState)
    {
        lockedMainObject.SetActive(_newState);
        colorSample.Alpha = _newState ? 0.35f : 1;
        colorNameLabel.Alpha = _newState ? 0.5f : 1;
    }

    public void SetAsActiveSwatch(bool _newActiveState) => activeIndicator.SetActive(_newActiveState);

    private void OnClick()
    {
        // Clicks do nothing while the menu's gate is closed.
        if (MenuGate.IsOpen)
            page.OnColorSwatchClicked(this);
    }
}
