namespace Velorn.Game.Foundation;

/// <summary>
/// Makes another object follow this one: disabled, re-enabled with its original state, and destroyed together with it.
/// </summary>
public sealed class ObjectStateSync : Component
{
    public bool assignNewParent;
    public SceneObject? objectGO;
    public SceneObject? objectT;
    public SceneObject? newParentT;
    public bool stateInEditor = true;
    public bool firstOnEnable = true;

    protected override void OnStart()
    {
        if (assignNewParent && objectT.Exists())
            objectT.SetParent(newParentT);
    }

    protected override void OnEnable()
    {
        if (!objectGO.Exists())
            return;
        if (firstOnEnable)
            stateInEditor = objectGO.Active;
        else
            objectGO.SetActive(stateInEditor);
        firstOnEnable = false;
    }

    protected override void OnDisable() => objectGO?.SetActive(false);

    protected override void OnDestroy() => objectGO?.Destroy();
}
