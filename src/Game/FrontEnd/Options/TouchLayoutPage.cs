using ControlType = Velorn.Game.Player.ControlsLayoutElement.ControlType;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// The page on which on-screen controls are dragged and resized, over the running game. Changes apply when the
/// finger lifts.
/// </summary>
public sealed class TouchLayoutPage : MenuPage
{
    private const float RowGap = 6;

    private readonly List<OptionRow> rows = [];
    private readonly Dictionary<ControlType, SceneObject> controls = [];
    private SceneObject border = null!;
    private LocalisedLabel leftHalf = null!, rightHalf = null!;
    private SceneObject panel = null!;

    public override string Title => "TouchLayout";

    public override MenuPlace Place => MenuPlace.ControlsSettings;

    public override ButtonController.Type Command => ButtonController.Type.CUSTOMIZE_LAYOUT;

    /// <summary>Only for touch players.</summary>
    public override bool IsOffered => DeviceInUse.IsTouch;

    protected override SceneObject? FirstButton => rows[0].Object;

    public override void Build()
    {
        AddBorder();
        AddControl(ControlType.STATIC_MOVE_JOY, "");
        AddControl(ControlType.JUMP, "ChevronUp");
        AddControl(ControlType.SHOOT, "Taser");
        AddControl(ControlType.HIDE_SHOW_TASER, "Taser").FindChild("Sign")!.Get<Sprite>()!.Colour = Theme.Cyan;
        AddPanel();
    }

    /// <summary>The panel stands in the upper middle, out of the way of both thumbs.</summary>
    private void AddPanel()
    {
        panel = new SceneObject("Choices", Object);
        panel.Add<Area>(area => area.Size = new Vector2(OptionRow.Size.X, 5 * (OptionRow.Size.Y + RowGap)));
        panel.Add<Anchors>(anchors => anchors.Top = new Anchor(1, -Theme.Gap * 2));
        rows.Add(OptionRow.AddSwitch(panel, "LeftHanded", () => OptionsController.isLeftHanded, () => SetLeftHanded(!OptionsController.isLeftHanded)));
        rows.Add(OptionRow.AddSwitch(panel, "StaticMoveJoy", () => OptionsController.isMoveStickFixed, () => SetStaticMoveJoy(!OptionsController.isMoveStickFixed)));
        rows.Add(OptionRow.AddChoice(panel, "TaserControlType", () => "TaserControlType_" + MenuController.SelectedTaserControlType,
            new(2, () => (int)MenuController.SelectedTaserControlType, type => SetTaserControlType((MenuController.TaserControlType)type))));
        rows.Add(OptionRow.AddAction(panel, "TouchLayout_Reset", ButtonController.Type.NONE));
        rows[^1].Get<Button>()!.Clicked.Listen(ResetControlsCustomizationToDefaults);
        rows.Add(OptionRow.AddAction(panel, "Back", ButtonController.Type.BACK));
        foreach (var (i, row) in rows.Index())
            row.Object.LocalPosition = new Vector3(0, (2 - i) * (OptionRow.Size.Y + RowGap), 0);
    }

    private SceneObject AddControl(ControlType type, string sign)
    {
        var size = type == ControlType.STATIC_MOVE_JOY ? ControlPlaces.StickSize : HudTemplate.ThumbSize;
        var control = HudTemplate.AddRound(Object, type.ToString(), sign, size, default);
        if (type == ControlType.STATIC_MOVE_JOY)
        {
            // Can be grasped slightly beside it.
            control.Get<Sprite>()!.Alpha = 0.35f;
            control.AddSprite("Ring", "RoundButton", new Vector2(size / 2), Theme.Bone);
            control.AddSprite("Knob", "RoundButton", new Vector2(size / 4), Theme.Bone);
        }
        control.Add<HitArea>();
        control.Add<ControlsLayoutElement>(element => element.m_controlType = type);
        var handle = control.AddSprite("Corner", "Thumb", new Vector2(44), Theme.Amber).Object;
        handle.Add<HitArea>(area => area.Margin = 14);
        handle.Add<ControlLayoutResizeHandle>();
        return controls[type] = control;
    }

    private void AddBorder()
    {
        leftHalf = AddHalf("Left half");
        rightHalf = AddHalf("Right half");
        border = Object.AddSprite("Border", "Square", new Vector2(4, 4000), Theme.Amber.WithAlpha(0.55f)).Object;
        var grip = border.AddSprite("Grip", "RoundButton", new Vector2(110), Theme.Amber, new Vector2(0, -330));
        grip.Object.AddSprite("Left", "ChevronLeft", new Vector2(34), Theme.Amber, new Vector2(-20, 0));
        grip.Object.AddSprite("Right", "ChevronRight", new Vector2(34), Theme.Amber, new Vector2(20, 0));
        grip.Object.Add<HitArea>(area => area.Margin = 20);
        grip.Object.Add<ControlBorder>();

        LocalisedLabel AddHalf(string name)
        {
            var label = Object.AddLabel(name, "", new Vector2(400, 70));
            (label.FontSize, label.Shadow, label.Overflow) = (Theme.HeadingSize, 0.9f, TextOverflow.Shrink);
            return label.Object.Add<LocalisedLabel>();
        }
    }

    protected override void OnShow()
    {
        FrontEnd.pages.Of<OptionsPage>().ShowGameBehind(isPicture: true);
        Refresh();
    }

    protected override void OnLeave()
    {
        FrontEnd.pages.Of<OptionsPage>().ShowGameBehind(isPicture: false);
        Fingers.Instance?.DivideScreen();
    }

    protected override void OnFrame() => PlaceBorder();

    private void Refresh()
    {
        foreach (var row in rows)
            row.Refresh();
        controls[ControlType.STATIC_MOVE_JOY].SetActive(OptionsController.isMoveStickFixed);
        controls[ControlType.SHOOT].SetActive(MenuController.SelectedTaserControlType == MenuController.TaserControlType.VIRTUAL_BUTTON);
        leftHalf.Key = OptionsController.isLeftHanded ? "Camera_Title_Mobile" : "Moving_Title_Mobile";
        rightHalf.Key = OptionsController.isLeftHanded ? "Moving_Title_Mobile" : "Camera_Title_Mobile";
        PlaceBorder();
    }

    private void PlaceBorder()
    {
        var root = Object.GetInParents<InterfaceRoot>()!;
        var (at, edge) = ((ControlPlaces.LeftPart - 0.5f) * root.Width, root.Width / 2);
        border.LocalPosition = new Vector3(at, 0, 0);
        // The middle of each side's area, below the panel.
        var height = root.Height / 2 - panel.Get<Widget>()!.Height - 100;
        leftHalf.Object.LocalPosition = new Vector3((at - edge) / 2, height, 0);
        rightHalf.Object.LocalPosition = new Vector3((at + edge) / 2, height, 0);
    }

    public void SetLeftHanded(bool value)
    {
        GameSettings.LeftHanded.Value = value;
        Refresh();
    }

    public void SetStaticMoveJoy(bool value)
    {
        GameSettings.StaticMoveStick.Value = value;
        Refresh();
    }

    public void SetTaserControlType(MenuController.TaserControlType type)
    {
        GameSettings.ShootButton.Value = type == MenuController.TaserControlType.VIRTUAL_BUTTON;
        Refresh();
    }

    /// <summary>The left-handed setting stays.</summary>
    public void ResetControlsCustomizationToDefaults()
    {
        ControlPlaces.Reset();
        SetStaticMoveJoy(false);
        SetTaserControlType(MenuController.TaserControlType.TAP);
    }
}
