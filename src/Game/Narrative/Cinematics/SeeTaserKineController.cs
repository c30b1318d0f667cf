namespace Velorn.Game.Narrative;

/// <summary>The first look at the taser: it and its stand are put away for the picture, and come back in it.</summary>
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
