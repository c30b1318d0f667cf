namespace Velorn.Game.Gadgets;

/// <summary>A carried thing that turns into a console desk when it is put in its place.</summary>
public abstract class BecomesDesk : Component
{
    private const float DeskHeight = -0.78f;
    private const float ChangeTime = 0.25f;

    /// <summary>Prevents the player from standing on it.</summary>
    public SceneObject? preventMountingCollider;

    public SceneObject? pupitreTemplate;
    public SceneObject[] objectsToActivateWithDesk = [];
    public SceneObject[] objectsToDestroyOnTransform = [];
    public string[] dialogsToActivateWithDesk = [];

    /// <summary>The cinematic that makes the desk usable.</summary>
    public OpenCurtainKineController? openCurtainKineController;

    /// <summary>Fired when the desk stands.</summary>
    public EventList onBecameDesk = new();

    protected abstract string DeskName { get; }

    protected abstract string[] Words { get; }

    /// <summary>The scale at its place.</summary>
    protected virtual float FullSize => 1;

    protected override void OnEnable()
    {
        Object.LocalScale = new Vector3(0.01f);
        Object.TweenScale(new Vector3(FullSize), ChangeTime);
    }

    public void SetPreventMountCollider(bool _newState) => preventMountingCollider?.SetActive(_newState);

    /// <summary>Shrinks it while the desk grows in its place.</summary>
    public virtual void TransformToButton()
    {
        InGameUIManager.Instance.PlayDialog(Words, delay: 1, canRepeat: true);
        Object.TweenScale(Vector3.Zero, ChangeTime);
        if (PlaceDesk(Object.Position) is { } desk)
        {
            desk.LocalScale = new Vector3(0.01f);
            desk.TweenScale(Vector3.One, ChangeTime);
        }
        onBecameDesk.Fire();
        foreach (var old in objectsToDestroyOnTransform)
            old.Destroy(ChangeTime);
        Object.Destroy(ChangeTime + 0.01f);
    }

    /// <summary>The desk that it turns into, at a place on the floor.</summary>
    public SceneObject? PlaceDesk(Vector3 place)
    {
        if (!pupitreTemplate.Exists())
            return null;
        var desk = pupitreTemplate.Copy();
        desk.Name = DeskName;
        desk.SetPose(place with { Y = DeskHeight }, Angles.FromEuler(-1, 0, 0));
        desk.SetActive(true);
        if (desk.Get<InterrupteurController>() is { } button)
            Connect(button);
        return desk;
    }

    protected virtual void Connect(InterrupteurController desk)
    {
        desk.objectsToActivate = objectsToActivateWithDesk;
        desk.dialogToActivate = dialogsToActivateWithDesk;
        desk.dialogsCanRepeat = true;
    }
}
