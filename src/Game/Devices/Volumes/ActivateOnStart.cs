namespace Velorn.Game.Devices;

/// <summary>Activates objects when the level starts.</summary>
public sealed class ActivateOnStart : Component
{
    public SceneObject[] objects = [];

    protected override void OnStart()
    {
        foreach (var one in objects)
        {
            if (one.Exists())
                one.SetActive(true);
        }
    }
}
