/*
 * Lets the player choose a colour for each part of the taser, with one tab per part and one shared
 * grid of swatches. Build creates all of it once; Edit then makes a part current, marks its tab
 * and swatch, refreshes the locks and turns the preview. OnShow, SwitchTab and clicks on tabs all
 * go through Edit, so objectToEdit, the marks and the preview agree. A click on a swatch comes
 * back through OnColorSwatchClicked, which saves the colour for the current part or says that it
 * is locked.
 */
using Part = Velorn.Game.Player.TaserCustomizationManager.ColorObjectType;

namespace Velorn.Game.FrontEnd;

/// <summary>The page for choosing the colours of the taser's parts, with a preview.</summary>
public sealed class TaserCustomizationPage : MenuPage
{
    private const int Columns = 3;
    private const float TabsAt = 290, SwatchesAt = 216;

    private static readonly Vector2 tabSize = new(118, 54), swatchSize = new(256, 64);

    private readonly List<ColorSwatch> allDisplayedColorSwatches = [];
    private readonly Dictionary<Part, SceneObject> tabs = [];
    private Label descriptionLabel = null!;
    private SceneObject backButton = null!;

    /// <summary>The gamepad's buttons for the tabs.</summary>
    private Sprite leftButtonHelper = null!, rightButtonHelper = null!;
    private TaserPreview preview = null!;
    private Part objectToEdit = Part.TASER;

    /// <summary>
    /// Relies on the marks set by Edit; if no swatch is marked, the back button is used.
    /// </summary>
    protected override SceneObject? FirstButton =>
        allDisplayedColorSwatches.Find(swatch => swatch.IsActiveSwatch())?.Object ?? backButton;

    public override string Title => "TaserCustomization";

    public override MenuPlace Place => MenuPlace.Collection;

    /// <summary>Only to players who have had the taser, to give nothing away.</summary>
    public override bool IsOffered => StoryEnd.IsKnown || GameProgress.HasHadTaser;

    public override ButtonController.Type Command => ButtonController.Type.TASER_CUSTOMIZATION;

    public override MenuController.UIContext Context => MenuController.UIContext.TASER_CUSTOMIZATION;

    public override void Build()
    {
        // In a narrow window, the swatches cover the preview.
        preview = TaserPreview.Build(Object);
        GameTitle.BuildHeading(Object, Title);
        // Three swatches with two gaps between them: 3 * 256 + 2 gaps.
        var width = Columns * (swatchSize.X + Theme.Gap) - Theme.Gap;
        var choices = new SceneObject("Choices", Object);
        choices.Add<Area>(area => area.Size = new Vector2(width, 2 * SwatchesAt));
        choices.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        // The divisor 5 spreads parts numbered 0 to 5 from edge to edge: 0 has its centre at
        // -width / 2 + 59, and 5 at width / 2 - 59. A part numbered 6 would lie outside.
        foreach (var part in Enum.GetValues<Part>())
            AddTab(choices, part, -width / 2 + tabSize.X / 2 + (int)part * (width - tabSize.X) / 5);
        (leftButtonHelper, rightButtonHelper) = (AddHelper(-1), AddHelper(1));
        descriptionLabel = choices.AddLabel("Description", "", new Vector2(width, 40), new Vector2(0, TabsAt - 48), TextAlignment.Left);
        (descriptionLabel.FontSize, descriptionLabel.Colour, descriptionLabel.Shadow) = (Theme.SmallSize, Theme.Dust, 0.8f);
        // TOTAL_COLORS is only the end mark and gets no swatch.
        for (var colour = default(ColorPack.ColorPackType); colour < ColorPack.ColorPackType.TOTAL_COLORS; colour++)
        {
            // Fills rows from the left and downwards: colour 4 gives 4 % 3 - 1 = 0 and -(4 / 3) =
            // -1, the middle of the second row.
            var at = new Vector2((int)colour % Columns - 1, -((int)colour / Columns)) * (swatchSize + new Vector2(Theme.Gap)) + new Vector2(0, SwatchesAt - 48);
            allDisplayedColorSwatches.Add(ColorSwatch.Build(choices, colour, swatchSize, at, this));
        }
        backButton = choices.AddCommand(ButtonController.Type.BACK, "Back");
        // Aligned with the left edge of the swatches.
        backButton.LocalPosition = new Vector3((WidgetBuilding.ButtonSize.X - width) / 2, -SwatchesAt - 2 * swatchSize.Y - 2 * Theme.Gap - 48, 0);

        Sprite AddHelper(int side)
        {
            var helper = choices.AddSprite("Tab helper", "", new Vector2(48), Theme.Bone, new Vector2(side * (width / 2 + 40), TabsAt));
            helper.Object.SetActive(false);
            return helper;
        }
    }

    protected override void OnFrame() => UpdateHelpersState();

    /// <summary>The first tab has none on its left, and the last none on its right.</summary>
    private void UpdateHelpersState()
    {
        // An attached gamepad isn't enough: the helpers go when the keyboard is in use.
        var usesGamepad = DeviceInUse.IsAttachedController && !DeviceInUse.IsKeyboard;
        Show(leftButtonHelper, InputActionsSingleton.Instance.playerActions.TabLeft, usesGamepad && objectToEdit != default);
        // Compares a part's number with the count of tabs, so the parts must be numbered from 0
        // without gaps. SwitchTab needs the same.
        Show(rightButtonHelper, InputActionsSingleton.Instance.playerActions.TabRight, usesGamepad && (int)objectToEdit != tabs.Count - 1);

        static void Show(Sprite helper, InputAction action, bool isShown)
        {
            // Runs every frame, so the sprite is looked up only when the visibility changes.
            if (helper.Object.Active == isShown)
                return;
            helper.Object.SetActive(isShown);
            helper.Name = InputActionsSingleton.Instance.SpriteOf(action);
        }
    }

    private void AddTab(SceneObject choices, Part part, float x)
    {
        var name = "Customization_" + part;
        var tab = choices.AddButton(name, "", tabSize, new Vector2(x, TabsAt)).Object;
        var label = tab.Caption().Reading(name);
        (label.FontSize, label.Width) = (Theme.SmallSize, tabSize.X - 12);
        tab.AddSprite("Mark", "Track", new Vector2(tabSize.X - 2 * Theme.Gap, 5), Theme.Cyan, new Vector2(0, -tabSize.Y / 2 + 6));
        tab.Add<ButtonController>();
        tab.Get<Button>()!.Clicked.Listen(() => Edit(part));
        tabs[part] = tab;
    }

    protected override void OnShow()
    {
        preview.Show();
        // Show comes before this, because Turn does nothing until the stage exists. Editing the
        // same part again also picks up colours unlocked since the last visit.
        Edit(objectToEdit);
    }

    protected override void OnLeave()
    {
        preview.Hide();
        InGameUIManager.Instance.HideAllNotifications();
    }

    public override void SwitchTab(int direction)
    {
        // The count is added because % keeps a negative sign in C#: from part 0 to the left with
        // six tabs, (0 - 1 + 6) % 6 = 5, the last one.
        Edit((Part)(((int)objectToEdit + direction + tabs.Count) % tabs.Count));
        // Only after Edit, which moves the mark that FirstButton looks for.
        Highlight.Move(FirstButton);
    }

    private void Edit(Part part)
    {
        objectToEdit = part;
        foreach (var (other, tab) in tabs)
            tab.FindChild("Mark")!.SetActive(other == part);
        descriptionLabel.Text = Utils.GetLoc($"Customization_{part}_Desc");
        var chosen = TaserCustomizationManager.ChosenFor(part);
        foreach (var swatch in allDisplayedColorSwatches)
        {
            // The locks don't depend on the part, but are read anew here because this is the only
            // place that sets them.
            swatch.SetLockedState(!TaserCustomizationManager.ColorIsUnlocked(swatch.colorType));
            swatch.SetAsActiveSwatch(swatch.colorType == chosen);
        }
        preview.Turn(part);
    }

    public void OnColorSwatchClicked(ColorSwatch _clickedSwatch)
    {
        // Nothing is saved for a locked colour, and the marks stay as they were.
        if (_clickedSwatch.IsLocked())
        {
            var notices = InGameUIManager.Instance.notices;
            notices.Hide();
            notices.Show(InGameUIManager.NotificationType.ColorIsLocked, InGameUIManager.NotificationColor.Red, 0, 2, inRealTime: true,
                NoticeTexts.OfLocked(_clickedSwatch.colorType));
            return;
        }
        // Stored as the colour's name, not its number, and before the two refreshes below, neither
        // of which is given the colour.
        TaserCustomizationManager.SavedFor(objectToEdit).Value = _clickedSwatch.colorType.ToString();
        // Only the marks change, so the locks needn't be read again as in Edit.
        foreach (var swatch in allDisplayedColorSwatches)
            swatch.SetAsActiveSwatch(swatch == _clickedSwatch);
        // There may be no taser in the player's hands here, hence the null check.
        GunController.Instance?.RefreshTaserColorSet();
        // For the same part this updates the colours without restarting a turn under way.
        preview.Turn(objectToEdit);
        AchievementsController.Instance.Unlock("artist");
    }
}
