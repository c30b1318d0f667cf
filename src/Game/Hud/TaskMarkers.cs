namespace Velorn.Game.Hud;

/// <summary>The markers that point to an objective's place. They are visible together with the list.</summary>
public sealed class TaskMarkers(InGameUIManager hud)
{
    /// <summary>Copied for each objective, and the panel that holds the copies.</summary>
    public ObjectiveMarkerController template = null!;
    public Panel panel = null!;

    private readonly Dictionary<ObjectiveController, ObjectiveMarkerController> markers = [];

    public void Add(ObjectiveController objective, ObjectiveMarkerObject place)
    {
        Remove(objective);
        var marker = template.Object.Copy(panel.Object).Get<ObjectiveMarkerController>()!;
        marker.Object.Name = "Marker_" + objective.objective;
        marker.Setup(place);
        marker.Object.SetActive(true);
        markers.Add(objective, marker);
    }

    public void Remove(ObjectiveController objective)
    {
        if (markers.Remove(objective, out var marker) && marker.Exists())
            marker.Object.Destroy();
    }

    public void RemoveFinished()
    {
        foreach (var (objective, marker) in markers.ToArray())
        {
            if (!hud.tasks.IsActive(objective.objective))
                SwitchOff(marker);
        }
    }

    public void RemoveAll()
    {
        foreach (var marker in markers.Values.ToArray())
            SwitchOff(marker);
        foreach (var marker in markers.Values)
            marker.Object.Destroy();
        markers.Clear();
    }

    /// <summary>Switches off its place in the world, which then calls <see cref="Remove"/>.</summary>
    private static void SwitchOff(ObjectiveMarkerController marker)
    {
        if (marker.markerObj.Exists())
            marker.markerObj.Object.SetActive(false);
    }

    /// <summary>In the late frame; hidden while the player can't move.</summary>
    public void Step()
    {
        var mayShow = markers.Count > 0 && hud.tasks.IsAnyVisible
            && Controls.Instance is { control.IsInMiniGame: false, control.IsWatching: false, control.IsPaused: false } player && player.health.IsAlive;
        if (panel.Object.Active != mayShow)
            panel.Object.SetActive(mayShow);
        if (!mayShow || hud.Get<InterfaceRoot>() is not { } root)
            return;
        foreach (var marker in markers.Values)
            marker.Place(PlayerView.Instance!.Camera, hud.m_inGameUICamera, new Vector2(root.Width, root.Height));
    }
}
