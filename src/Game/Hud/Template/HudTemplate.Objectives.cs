/*
 * Builds the objective list and the markers that point to objectives' places. For both it makes
 * one inactive pattern, whose parts are handed to a controller, and stores it as the template in
 * the manager's tasks and taskMarkers. TaskMarkers.Add copies the marker pattern into the
 * "Markers" layer, sets it up and activates the copy, so a change here reaches every marker.
 */
namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    private const float BoxSize = 30, ObjectiveWidth = 760;

    /// <summary>The list hangs below the top left corner; the markers move over the whole page.</summary>
    private static void AddObjectives(InGameUIManager manager, HudPlaces places)
    {
        var list = AddElement(manager, places.TopLeft, "Objectives", 0, TaskList.Place);
        // AddElement leaves elements inactive, which would hide the lines in the list too.
        list.SetActive(true);
        var line = new SceneObject("Objective", list, active: false);
        line.Add<Panel>();
        // AddSubtitles registers the drawing "SoftGround", later in the same Build.
        var ground = line.AddSprite("Ground", "SoftGround", default, Theme.Ink.WithAlpha(0.6f));
        var box = line.AddSprite("Box", "Ring", new Vector2(BoxSize), Theme.Amber, new Vector2(BoxSize / 2, 0)).Object;
        manager.tasks.template = line.Add<ObjectiveEntryController>(made =>
        {
            (made.ground, made.checkbox) = (ground, box);
            made.check = AddMark("Check", Theme.Green);
            made.cross = AddMark("Cross", Theme.Dust);
            // Positions are centres, so half the width is added: the text's left edge lies one gap
            // right of the box.
            made.text = line.AddWords("Text", Theme.TextSize, new Vector2(ObjectiveWidth, 50), new Vector2(BoxSize + Theme.Gap + ObjectiveWidth / 2, 0), TextAlignment.Left);
            made.text.Object.Add<Typewriter>(writer => writer.CharactersPerSecond = 60);
        });
        AddMarkers(manager, places);

        SceneObject AddMark(string drawing, Colour colour)
        {
            // 24 wide on the box's own centre, which leaves 3 free on each side within its 30.
            var mark = line.AddSprite(drawing, drawing, new Vector2(BoxSize * 0.8f), colour, new Vector2(BoxSize / 2, 0)).Object;
            mark.SetActive(false);
            return mark;
        }
    }

    private static void AddMarkers(InGameUIManager manager, HudPlaces places)
    {
        var layer = AddElement(manager, places.Panel, "Markers");
        manager.taskMarkers.panel = layer.Get<Panel>()!;
        var marker = new SceneObject("Marker", places.Panel, active: false);
        marker.AddSprite("Sign", "Star", new Vector2(46), Theme.Amber);
        // The tip sits 42 above the holder's centre, so turning the holder carries it around the
        // star.
        var holder = new SceneObject("Arrow", marker);
        holder.AddSprite("Tip", "ChevronUp", new Vector2(40), Theme.Amber, new Vector2(0, 42));
        manager.taskMarkers.template = marker.Add<ObjectiveMarkerController>(made =>
        {
            made.outOfScreenArrowHolderT = holder;
            made.text = marker.AddWords("Text", Theme.SmallSize, new Vector2(400, 36), new Vector2(0, -42));
            made.distanceText = marker.AddWords("Distance", Theme.SmallSize, new Vector2(200, 36), new Vector2(0, -74));
            made.distanceText.Colour = Theme.Amber;
        });
    }
}
