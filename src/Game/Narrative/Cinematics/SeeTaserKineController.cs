namespace Velorn.Game.Narrative;

/// <summary>The first view of the taser. Taser and stand are hidden before and shown during the cinematic.</summary>
public sealed class SeeTaserKineController : Component
{
    public SceneObject? taserSupport;
    public SceneObject? taserCollectible;
    public SceneObject? checkpointToEnable;

    public void OnKineStart()
    {
        taserCollectible?.SetActive(false);
        taserSupport?.SetActive(false);
    }

    public void ShowTaserCollectible() => taserCollectible?.SetActive(true);

    public void ShowTaserSupport() => taserSupport?.SetActive(true);

    public void EnableCheckpoint() => checkpointToEnable?.SetActive(true);
}
