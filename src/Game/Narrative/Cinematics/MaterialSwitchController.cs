namespace Velorn.Game.Narrative;

/// <summary>Dresses its mesh in one of two sets of materials, or shows one of two meshes.</summary>
public sealed class MaterialSwitchController : KineEventTarget
{
    public Material[] offMaterials = [];
    public Material[] onMaterials = [];
    public MeshRenderer? meshRenderer;

    /// <summary>Changes materials; otherwise the two renderers take turns.</summary>
    public bool useMatSystem = true;
    public MeshRenderer? onObject;
    public MeshRenderer? offObject;

    public bool stateAtStart = true;
    public bool currentState = true;

    private bool wasSet;

    protected override void OnStart()
    {
        if (!wasSet)
            SetState(stateAtStart);
    }

    public void SetState(bool _newState)
    {
        wasSet = true;
        currentState = _newState;
        if (!useMatSystem)
        {
            if (onObject.Exists() && offObject.Exists())
                (onObject.Enabled, offObject.Enabled) = (_newState, !_newState);
            return;
        }
        meshRenderer ??= Get<MeshRenderer>();
        if (meshRenderer.Exists())
            meshRenderer.Materials = _newState ? onMaterials : offMaterials;
    }

    public override void Activate()
    {
        SetState(!currentState);
        ReportToKine();
    }

    public override void Deactivate() => SetState(!currentState);

    public void TurnOn() => SetState(true);

    public void TurnOff() => SetState(false);

    public bool GetState() => currentState;
}
