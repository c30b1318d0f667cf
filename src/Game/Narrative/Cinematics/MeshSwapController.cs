/*
 * Switches one renderer between two meshes. Every change goes through SetState, which records the
 * state even when no renderer is found. Activation also reports to the cinematic.
 */
namespace Velorn.Game.Narrative;

/// <summary>Gives its renderer one of two meshes.</summary>
public sealed class MeshSwapController : KineEventTarget
{
    public MeshRenderer? meshRenderer;
    public Mesh? offMesh;
    public Mesh? onMesh;
    public bool stateAtStart = true;
    public bool currentState;

    private bool wasSet;

    protected override void OnStart()
    {
        // A state set before the start wins over stateAtStart.
        if (!wasSet)
            SetState(stateAtStart);
    }

    public void SetState(bool _newState)
    {
        wasSet = true;
        currentState = _newState;
        meshRenderer ??= Get<MeshRenderer>();
        if (meshRenderer.Exists())
            meshRenderer.Mesh = _newState ? onMesh : offMesh;
    }

    public override void Activate()
    {
        SetState(!currentState);
        ReportToKine();
    }

    /// <summary>
    /// Toggles just as Activate does, so it can also turn the mesh on, but sends no report.
    /// </summary>
    public override void Deactivate() => SetState(!currentState);

    public void TurnOn() => SetState(true);

    public void TurnOff() => SetState(false);

    public bool GetState() => currentState;
}
