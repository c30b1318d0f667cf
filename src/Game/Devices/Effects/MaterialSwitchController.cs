namespace Velorn.Game.Devices;

/// <summary>Switches a mesh between two sets of materials, or between two renderers.</summary>
public sealed class MaterialSwitchController : TwoLooksController
{
    public Material[] offMaterials = [];
    public Material[] onMaterials = [];

    /// <summary>Switches materials; otherwise renderers.</summary>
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
