namespace Velorn.Engine.Interface;

public enum NavigationConstraint
{
    /// <summary>Neighbours that are not set are found by their position.</summary>
    None,
    Vertical,
    Horizontal,
    /// <summary>Only neighbours that are set.</summary>
    Explicit,
}

/// <summary>
/// Navigation by keys, stick and d-pad, triggered by the message "OnNavigate"(Key: an arrow). Hidden neighbours are
/// skipped.
/// </summary>
public sealed class KeyNavigation : Component
{
    public SceneObject? Up { get; set; }
    public SceneObject? Down { get; set; }
    public SceneObject? Left { get; set; }
    public SceneObject? Right { get; set; }

    /// <summary>The object to highlight after a click.</summary>
    public SceneObject? OnClickGoTo { get; set; }

    public NavigationConstraint Constraint { get; set; }

    /// <summary>Highlight it when it appears while keys or a gamepad are in use.</summary>
    public bool StartsHovered { get; set; }

    protected internal override void OnEnable()
    {
        World.Interface.Navigations.Add(this);
        if (StartsHovered && World.Interface.Scheme == ControlScheme.Controller)
            World.Interface.Hovered = Object;
    }

    protected internal override void OnDisable() => World.Interface.Navigations.Remove(this);

    private void OnNavigate(Key direction)
    {
        if (!IsActiveAndEnabled || IsBusyWith(direction) || Next(direction) is not { } next)
            return;
        World.Interface.Selected = null;
        World.Interface.Hovered = next;
        next.GetInParents<ScrollView>()?.Show(next);
    }

    /// <summary>Selected sliders and open lists handle arrow keys themselves.</summary>
    private bool IsBusyWith(Key direction) =>
        Get<PopupList>() is { IsOpen: true }
        || World.Interface.Selected == Object && Get<Slider>() != null && direction is Key.LeftArrow or Key.RightArrow;

    private SceneObject? Next(Key direction)
    {
        var next = Neighbour(direction);
        // Past hidden ones, but never in a circle.
        for (var steps = 0; next.Exists() && InterfaceSystem.IsHidden(next) && steps < 50; steps++)
            next = next.Get<KeyNavigation>()?.Neighbour(direction);
        if (next.Exists() && !InterfaceSystem.IsHidden(next))
            return next;
        var isHorizontal = direction is Key.LeftArrow or Key.RightArrow;
        return Constraint switch
        {
            NavigationConstraint.Explicit => null,
            NavigationConstraint.Horizontal when !isHorizontal => null,
            NavigationConstraint.Vertical when isHorizontal => null,
            _ => Nearest(direction),
        };
    }

    private SceneObject? Neighbour(Key direction) => direction switch
    {
        Key.UpArrow => Up,
        Key.DownArrow => Down,
        Key.LeftArrow => Left,
        Key.RightArrow => Right,
        _ => null,
    };

    private SceneObject? Nearest(Key direction)
    {
        var way = direction switch
        {
            Key.UpArrow => new Vector2(0, -1),
            Key.DownArrow => new Vector2(0, 1),
            Key.LeftArrow => new Vector2(-1, 0),
            _ => new Vector2(1, 0),
        };
        SceneObject? nearest = null;
        var least = float.MaxValue;
        foreach (var other in World.Interface.Navigations)
        {
            if (other == this || !World.Interface.IsReachable(other.Object, from: Object))
                continue;
            var offset = PlaceOf(other) - PlaceOf(this);
            var ahead = Vector2.Dot(offset, way);
            var aside = (offset - way * ahead).Length();
            if (ahead < 2 || aside > ahead * 3)
                continue;
            var cost = ahead + aside * 2;
            if (cost < least)
                (least, nearest) = (cost, other.Object);
        }
        return nearest;
    }

    private static Vector2 PlaceOf(KeyNavigation navigation) =>
        navigation.Get<HitArea>() is { } area ? area.ToPixels.Translation : Vector2.Zero;
}
