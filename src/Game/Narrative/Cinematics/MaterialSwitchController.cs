namespace Velorn.Game.Narrative;

/// <summary>Dresses its mesh in one of two sets of materials, or lets two renderers take turns.</summary>
public sealed class MaterialSwitchController : TwoLooksController
{
    public Material[] offMaterials = [];
    public Material[] onMaterials = [];

    /// <summary>Changes materials; otherwise the two renderers take turns.</summary>
    public bool useMatSystem = true;
    public MeshRenderer? onObject;
    public MeshRenderer? offObject;

    public MaterialSwitchController() => currentState = true;

    protected override void Show(bool isOn)
    {
        if (useMatSystem)
        {
            if (meshRenderer.Exists())
                meshRenderer.Materials = isOn ? onMaterials : offMaterials;
        }
        else if (onObject.Exists() && offObject.Exists())
            (onObject.Enabled, offObject.Enabled) = (isOn, !isOn);
    }
}
