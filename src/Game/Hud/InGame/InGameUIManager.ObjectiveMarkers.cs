namespace Velorn.Game.Hud;

/// <summary>The markers that point to an objective's place. They are visible together with the list.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>Copied for each objective, and the panel that holds the copies.</summary>
    public ObjectiveMarkerController objectiveMarkerTemplate = null!;
    public Panel objectivesMarkerPanel = null!;

    private readonly Dictionary<ObjectiveController, ObjectiveMarkerController> allObjectiveMarkersDict = [];

    public void CreateMarkerFor(ObjectiveController objective, ObjectiveMarkerObject place)
    {
        RemoveMarkerFor(objective);
        var marker = objectiveMarkerTemplate.Object.Copy(objectivesMarkerPanel.Object).Get<ObjectiveMarkerController>()!;
        marker.Object.Name = "Marker_" + objective.objective;
        marker.Setup(place);
        marker.Object.SetActive(true);
        allObjectiveMarkersDict.Add(objective, marker);
    }

    public void RemoveMarkerFor(ObjectiveController objective)
    {
        if (allObjectiveMarkersDict.Remove(objective, out var marker) && marker.Exists())
            marker.Object.Destroy();
    }

    /// <summary>Removes the markers of finished objectives.</summary>
    private void CheckMarkersToRemove()
    {
        foreach (var (objective, marker) in allObjectiveMarkersDict.ToArray())
        {
            if (!HasActiveObjective(objective.objective))
                SwitchOff(marker);
        }
    }

    public void DestroyAllObjectiveMarkers()
    {
        foreach (var marker in allObjectiveMarkersDict.Values.ToArray())
            SwitchOff(marker);
        foreach (var marker in allObjectiveMarkersDict.Values)
            marker.Object.Destroy();
        allObjectiveMarkersDict.Clear();
    }

    private static void SwitchOff(ObjectiveMarkerController marker)
    {
        if (marker.markerObj.Exists())
            marker.markerObj.Object.SetActive(false);
    }

    /// <summary>Updates the markers' positions; hidden while the player can't move.</summary>
    private void PlaceObjectiveMarkers()
    {
        var mayShow = allObjectiveMarkersDict.Count > 0 && HasAtLeastOneObjectiveVisible()
            && Controls.Instance is { control.IsInMiniGame: false, control.IsWatching: false, control.IsPaused: false } player && player.health.IsAlive;
        if (objectivesMarkerPanel.Object.Active != mayShow)
            objectivesMarkerPanel.Object.SetActive(mayShow);
        if (!mayShow || Get<InterfaceRoot>() is not { } root)
            return;
        foreach (var marker in allObjectiveMarkersDict.Values)
            marker.Place(PlayerView.Instance!.Camera, m_inGameUICamera, new Vector2(root.Width, root.Height));
    }
}
