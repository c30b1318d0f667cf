namespace Velorn.Game.Devices;

/// <summary>
/// A timing console: one gauge stands still, one moves to and fro, and the player moves a connector. It is solved by pressing
/// when the connector is at both gauges.
/// </summary>
public sealed class ActivateButtonQTController : PageConsole
{
    private const float Edge = 0.05f, ConnectorSpeed = 0.5f;

    /// <summary>Seconds for which a wrong press is shown.</summary>
    private const float RefusalTime = 0.7f;

    private static readonly Colour aligned = new(0, 1, 0), apart = new(1, 205 / 255f, 140 / 255f);

    public ProgressBar? gauge1;
    public ProgressBar? gauge2;
    public Slider? connector;

    /// <summary>The first gauge's speed, in parts of its way a second.</summary>
    public float gauge1Speed = 0.35f;
    public bool gauge1GoRight = true;

    /// <summary>The allowed distance between gauge and connector, as a part of the way.</summary>
    public float tolerance = 0.1f;

    public bool valuesAreOk;
    public bool won;

    private float refusalLeft;

    /// <summary>Falls from 1 to 0 after a wrong press.</summary>
    public float Refusal => refusalLeft / RefusalTime;

    protected override void OnEnable()
    {
        base.OnEnable();
        Initialize();
    }

    protected override void OnFrame()
    {
        if (gauge1 == null || gauge2 == null || connector == null)
            return;
        refusalLeft = MathF.Max(0, refusalLeft - Time.RealDelta);
        if (!won)
            Run(gauge1);
        valuesAreOk = won || Holds(gauge1) && Holds(gauge2);
        foreach (var gauge in (ReadOnlySpan<ProgressBar>)[gauge1, gauge2, connector])
            gauge.Thumb?.Colour = refusalLeft > 0 ? Theme.Vermilion : valuesAreOk ? aligned : apart;
        if (PlayerControl.Instance is { IsPaused: true } || won || alreadyLeaving)
            return;

        var actions = InputActionsSingleton.Instance.playerActions;
        float move = actions.Move.Value.X, page = actions.UINavigate.Value.X, pad = actions.DirectionalMove.Value.X;
        connector.Value += (move < 0 || page < 0 || pad < 0 ? -1 : move > 0 || page > 0 || pad > 0 ? 1 : 0) * ConnectorSpeed * Time.RealDelta;
        // A hovered button receives the key itself.
        if (actions.Submit.WasPressed && World.Interface.Hovered?.Get<Button>() == null)
            OkPressed();
        if (actions.Cancel.WasPressed)
            OnLeaveButton();
    }

    /// <summary>The connector begins away from the resting gauge: half of it would look solved already.</summary>
    public void Initialize()
    {
        const float Way = 1 - 2 * Edge, Apart = 0.2f;
        gauge1?.Value = Edge + Random.Shared.NextSingle() * Way;
        gauge2?.Value = Edge + Random.Shared.NextSingle() * Way;
        // From there on, and past the end from the beginning again.
        var further = Apart + Random.Shared.NextSingle() * (Way - 2 * Apart);
        connector?.Value = Edge + ((gauge2?.Value ?? Edge) - Edge + further) % Way;
    }

    public void OkPressed()
    {
        if (IsMoving || won || alreadyLeaving)
            return;
        if (valuesAreOk)
            OnCorrectCombination();
        else
            OnWrongCombination();
    }

    public void OnCorrectCombination()
    {
        won = alreadyLeaving = true;
        refusalLeft = 0;
        sourceToPlayOn?.Play(winSound);
        Highlight.Deselect();
        CallLater(nameof(Win), 1);
    }

    /// <summary>The next press is possible at once.</summary>
    public void OnWrongCombination()
    {
        refusalLeft = RefusalTime;
        sourceToPlayOn?.Play(wrongSound);
    }

    public void ButtonCancelPressed() => OnLeaveButton();

    public void OnLeaveButton()
    {
        if (!alreadyLeaving)
            Leave();
    }

    public void Win()
    {
        Move(-1);
        TakeSwitch();
        CallLater(nameof(KillKeypad), LeavingTime);
    }

    public void KillKeypad() => Finish();

    private void Run(ProgressBar gauge)
    {
        if (gauge1GoRight ? gauge.Value >= 1 - Edge : gauge.Value <= Edge)
            gauge1GoRight = !gauge1GoRight;
        gauge.Value += (gauge1GoRight ? 1 : -1) * gauge1Speed * Time.Delta;
    }

    private bool Holds(ProgressBar gauge) => MathF.Abs(gauge.Value - connector!.Value) <= tolerance + 1e-6f;
}
