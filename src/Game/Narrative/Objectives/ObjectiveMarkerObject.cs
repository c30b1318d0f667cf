namespace Velorn.Game.Narrative;

/// <summary>The place an objective leads to. While it is on, the HUD points there; whoever comes there has done it.</summary>
public sealed class ObjectiveMarkerObject : Component
{
    public ObjectiveController? objectiveController;

    /// <summary>The text beside the mark; none when it is empty.</summary>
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

    /// <summary>The player has come. The place answers once.</summary>
    public void OnCollidedWithPlayer()
    {
        if (Get<Collider>() is { } volume)
            volume.Enabled = false;
        if (accomplishOnEnter)
            objectiveController?.AccomplishIfActive();
    }
}
