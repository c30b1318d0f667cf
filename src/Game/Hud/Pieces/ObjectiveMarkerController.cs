namespace Velorn.Game.Hud;

/// <summary>
/// Points to a place in the world: it stands over the place when that is visible, otherwise at the screen's edge with
/// an arrow in the direction to turn.
/// </summary>
public sealed class ObjectiveMarkerController : Component
{
    /// <summary>The distance from the screen's edge; on a touch screen there are buttons at its sides.</summary>
    private const float EdgeMargin = 110, SideMarginOfTouch = 330;

    public Label text = null!;
    public Label distanceText = null!;

    /// <summary>Rotates around the sign.</summary>
    public SceneObject outOfScreenArrowHolderT = null!;

    public ObjectiveMarkerObject markerObj = null!;
    public bool isOutOfScreen;

    public void Setup(ObjectiveMarkerObject place)
    {
        markerObj = place;
        text.Text = place._key.Length > 0 ? Utils.GetLoc(place._key) : "";
        distanceText.Object.SetActive(place.showDistance);
    }

    /// <param name="eye">The player's camera.</param>
    /// <param name="page">The marker's page, of the given size.</param>
    internal void Place(Camera eye, InterfaceCamera page, Vector2 pageSize)
    {
        var target = markerObj.Object.Position;
        distanceText.Text = $"{Vector3.Distance(eye.Object.Position, target):0} m";
        var reach = pageSize / 2 - new Vector2(DeviceInUse.IsTouch ? SideMarginOfTouch : EdgeMargin, EdgeMargin);
        var seen = eye.WorldToScreen(target);
        var place = page.Object.ToLocal(page.ScreenToPage(new Vector2(seen.X, seen.Y)));
        var onPage = new Vector2(place.X, place.Y);
        isOutOfScreen = seen.Z <= 0 || MathF.Abs(onPage.X) > reach.X || MathF.Abs(onPage.Y) > reach.Y;
        if (isOutOfScreen)
            onPage = AtEdge(eye, target, reach);
        Object.LocalPosition = new Vector3(onPage, 0);
        outOfScreenArrowHolderT.SetActive(isOutOfScreen);
        text.Object.SetActive(!isOutOfScreen);
        var below = new Vector2(0, text.Text.Length > 0 ? -74 : -42);
        if (isOutOfScreen)
        {
            outOfScreenArrowHolderT.LocalAngles = new Vector3(0, 0, MathF.Atan2(-onPage.X, onPage.Y) * Angles.ToDegrees);
            // On the side with more room.
            below = new Vector2(0, onPage.Y < 0 ? 42 : -42);
        }
        distanceText.Object.LocalPosition = new Vector3(below, 0);
    }

    private static Vector2 AtEdge(Camera eye, Vector3 target, Vector2 reach)
    {
        var seen = eye.Object.DirectionToLocal(target - eye.Object.Position);
        var way = new Vector2(seen.X, seen.Y);
        // Directly behind the player the direction is undefined: use the right.
        if (way.LengthSquared() < 1e-4f)
            way = Vector2.UnitX;
        return way / MathF.Max(MathF.Abs(way.X) / reach.X, MathF.Abs(way.Y) / reach.Y);
    }
}
