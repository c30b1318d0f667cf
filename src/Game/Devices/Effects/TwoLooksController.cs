/*
 * Keeps the on/off state and leaves the drawing to Show in the derived class. Every change goes
 * through SetState, which records the state before showing it.
 */
namespace Velorn.Game.Devices;

/// <summary>Base class for something with two looks, on and off.</summary>
public abstract partial class TwoLooksController : KineEventTarget
{
    public MeshRenderer? meshRenderer;
    public bool stateAtStart = true;
    public bool currentState;

    private bool wasSet;

    protected override void OnStart()
    {
        // A state set before the start takes precedence; stateAtStart would otherwise overwrite
        // it.
        if (!wasSet)
            SetState(stateAtStart);
    }

    public void SetState(bool _newState)
    {
        wasSet = true;
        currentState = _newState;
        // Looked up here because SetState may run before OnStart. An assigned renderer is kept.
        meshRenderer ??= Get<MeshRenderer>();
        Show(_newState);
    }

    public override void Activate()
    {
        SetState(!currentState);
        ReportToKine();
    }

    public override void Deactivate() => SetState(!currentState);

    public void TurnOn() => SetState(true);

    public void TurnOff() => SetState(false);

    protected abstract void Show(bool isOn);
}
