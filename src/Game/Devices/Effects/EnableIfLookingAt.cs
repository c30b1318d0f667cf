/*
 * Listens to its own renderer's VisibilityChanged while enabled and passes each change on to the
 * listed objects. Enabling sets nothing by itself, so they keep their state until a change is
 * reported.
 */
namespace Velorn.Game.Devices;

/// <summary>Enables other objects only while its own mesh is visible.</summary>
public sealed class EnableIfLookingAt : Component
{
    public List<SceneObject> objectsToEnable = [];

    protected override void OnEnable()
    {
        if (Get<MeshRenderer>() is { } seen)
            seen.VisibilityChanged += Show;
    }

    protected override void OnDisable()
    {
        if (Get<MeshRenderer>() is { } seen)
            seen.VisibilityChanged -= Show;
    }

    private void Show(bool isVisible)
    {
        foreach (var one in objectsToEnable)
        {
            if (one.Exists())
                one.SetActive(isVisible);
        }
    }
}
