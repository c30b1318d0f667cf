namespace Velorn.Game.Narrative;

/// <summary>The place of an objective. While it is active, the HUD shows a marker; reaching it accomplishes the objective.</summary>
public sealed class ObjectiveMarkerObject : Component
{
    public ObjectiveController? objectiveController;

    /// <summary>The text beside the marker, or empty.</summary>
    public string _key = "";

    public bool showDistance = true;
    public bool accomplishOnEnter = true;

    protected override void OnEnable()
    {
        if (objectiveController is { currentlyActive: true } objective)
            InGameUIManager.Instance.CreateMarkerFor(objective, this);
    }

    protected override void OnDisable()
    {
        if (objectiveController.Exists())
            InGameUIManager.Instance.RemoveMarkerFor(objectiveController);
    }

    /// <summary>Reacts once.</summary>
    public void OnCollidedWithPlayer()
    {
        if (Get<Collider>() is { } volume)
            volume.Enabled = false;
        if (accomplishOnEnter)
            objectiveController?.AccomplishIfActive();
    }
}
