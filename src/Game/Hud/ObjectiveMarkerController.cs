namespace Velorn.Game.Hud;

/// <summary>
/// Points to a place in the world. In view it stands over the place; otherwise it lies at the edge of the screen, on
/// the side to which the player has to turn, with an arrow.
/// </summary>
public sealed class ObjectiveMarkerController : Component
{
    /// <summary>Units between a marker at the edge and the edge itself.</summary>
    private const float EdgeMargin = 110;

    public Label text = null!;
    public Label distanceText = null!;

    /// <summary>Turns about the sign.</summary>
    public SceneObject outOfScreenArrowHolderT = null!;

    public ObjectiveMarkerObject markerObj = null!;
    public bool isOutOfScreen;

    public void Setup(ObjectiveMarkerObject place)
    {
        markerObj = place;
        text.Text = place._key.Length > 0 ? Utils.GetLoc(place._key) : "";
        distanceText.Object.SetActive(place.showDistance);
    }

    /// <param name="eye">Sees the place.</param>
    /// <param name="page">Shows the marker, on a page of that size.</param>
    internal void Place(Camera eye, InterfaceCamera page, Vector2 pageSize)
    {
        var target = markerObj.Object.Position;
        distanceText.Text = $"{Vector3.Distance(eye.Object.Position, target):0} m";
        var reach = pageSize / 2 - new Vector2(EdgeMargin);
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
            // On the side where there is room.
            below = new Vector2(0, onPage.Y < 0 ? 42 : -42);
        }
        distanceText.Object.LocalPosition = new Vector3(below, 0);
    }

    private static Vector2 AtEdge(Camera eye, Vector3 target, Vector2 reach)
    {
        var seen = eye.Object.DirectionToLocal(target - eye.Object.Position);
        var way = new Vector2(seen.X, seen.Y);
        // Right behind the player there is no side: to the right, then.
        if (way.LengthSquared() < 1e-4f)
            way = Vector2.UnitX;
        return way / MathF.Max(MathF.Abs(way.X) / reach.X, MathF.Abs(way.Y) / reach.Y);
    }
}
