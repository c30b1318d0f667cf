namespace Velorn.Game.Player;

/// <summary>An on-screen control at its saved position. On the layout page it can be dragged.</summary>
public sealed class ControlsLayoutElement : Component
{
    /// <summary>Names are part of the save's keys; the numbers must not change.</summary>
    public enum ControlType { MOVEMENT, CAMERA, JUMP, SHOOT, CROUCH, STATIC_MOVE_JOY, HIDE_SHOW_TASER }

    public ControlType m_controlType;
    public bool isInGameButton;

    private (int, Vector2, bool, float) placedFor;

    /// <summary>Its position while it is dragged.</summary>
    private ControlPlaces.Place? carried;

    public ControlPlaces.Place Place => carried ?? ControlPlaces.Of(m_controlType);

    protected override void OnEnable() => MoveThere();

    protected override void OnFrame()
    {
        if (placedFor != Circumstances)
            MoveThere();
    }

    /// <summary>Everything that its position depends on.</summary>
    private (int, Vector2, bool, float) Circumstances =>
        (ControlPlaces.Version, ControlPlaces.PageSize, OptionsController.isLeftHanded, Object.GetInParents<InterfaceRoot>()?.Width ?? 0);

    /// <summary>Converts its place to this page's size.</summary>
    private void MoveThere()
    {
        if (Object.GetInParents<InterfaceRoot>() is not { } root)
            return;
        placedFor = Circumstances;
        var (place, page) = (Place, ControlPlaces.PageSize);
        var unit = root.Width / page.X;
        Object.Position = root.Object.ToWorld(new Vector3((place.Middle - page / 2) * unit, 0));
        Object.LocalScale = new Vector3(place.Size * unit / Get<Widget>()!.Width);
    }

    /// <param name="resize">The direction in which dragging makes it larger; zero when it is moved.</param>
    internal void Drag(Vector2 motion, Vector2 resize)
    {
        var step = motion * ControlPlaces.PageSize.X / World.Display.Width;
        var grown = Vector2.Dot(step, resize) / 2;
        carried = resize == Vector2.Zero
            ? Place with { Middle = Place.Middle + step }
            // The opposite corner stays in place.
            : new ControlPlaces.Place(Place.Middle + resize * grown / 2, Place.Size + grown);
        MoveThere();
    }

    internal void SaveCurrentSetup()
    {
        if (carried is not { } place)
            return;
        carried = null;
        ControlPlaces.Keep(m_controlType, place);
    }

    private void OnDrag(Vector2 motion)
    {
        if (!isInGameButton)
            Drag(motion, resize: default);
    }

    private void OnDragEnd() => SaveCurrentSetup();

    private void OnPress(bool state)
    {
        if (!isInGameButton || Controls.Instance is not { } player)
            return;
        switch (m_controlType)
        {
            case ControlType.JUMP when state:
                player.JumpRequestedByUIButton();
                break;
            case ControlType.JUMP:
                player.JumpUIButtonReleased();
                break;
            case ControlType.SHOOT:
                player.ShootVirtualButtonPressed(state);
                break;
            case ControlType.HIDE_SHOW_TASER when state:
                player.OnFingerEnterHideTaserButton();
                player.buttons.ToggleTaser();
                break;
            case ControlType.HIDE_SHOW_TASER:
                player.OnFingerExitHideTaserButton();
                break;
        }
    }
}

/// <summary>
/// The handle for resizing an on-screen control, on its upper corner towards the middle of the screen, where
/// there is room.
/// </summary>
public sealed class ControlLayoutResizeHandle : Component
{
    private Vector2 corner;

    private ControlsLayoutElement Element => Object.GetInParents<ControlsLayoutElement>()!;

    protected override void OnEnable() => Stand();

    protected override void OnFrame() => Stand();

    private void Stand()
    {
        var size = Element.Get<Widget>()!.Size;
        corner = new Vector2(Element.Place.Middle.X > ControlPlaces.PageSize.X / 2 ? -1 : 1, 1);
        // On the edge of a round control.
        Object.LocalPosition = new Vector3(corner * size * 0.37f, 0);
    }

    private void OnDrag(Vector2 motion) => Element.Drag(motion, corner);

    private void OnDragEnd() => Element.SaveCurrentSetup();
}

/// <summary>The line between the touch areas for walking and looking.</summary>
public sealed class ControlBorder : Component
{
    private float carried;

    private void OnDragStart() => carried = ControlPlaces.LeftPart;

    private void OnDrag(Vector2 motion) => ControlPlaces.LeftPart = carried += motion.X / World.Display.Width;
}
