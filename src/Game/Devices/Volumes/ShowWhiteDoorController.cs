namespace Velorn.Game.Devices;

/// <summary>
/// On a volume in the white: some time after the player has come there, a door stands behind him, seen from far.
/// </summary>
public sealed class ShowWhiteDoorController : Component
{
    private const float FarView = 500;

    public string[] dialogs = [];
    public float delay;
    public Camera? envCam;
    public SceneObject? endCheckpoint;
    public SceneObject? whiteDoor;
    public SceneObject? wellies;

    public EventList onShown = new();

    public void Activate()
    {
        CallLater(nameof(ShowWhiteDoor), delay);
        envCam?.FarPlane = FarView;
    }

    public void ShowWhiteDoor()
    {
        InGameUIManager.Instance.PlayDialog(dialogs, canRepeat: true);
        endCheckpoint?.SetActive(true);
        whiteDoor?.SetActive(true);
        wellies?.SetActive(true);
        onShown.Fire();
    }
}
