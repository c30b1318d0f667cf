namespace Velorn.Game.Gadgets;

/// <summary>
/// The repair of a generator: take out its battery, open the jetpack, insert the jetpack's battery, restart. Finished steps
/// are kept, so the player may leave and continue later. The jetpack is lost.
/// </summary>
public sealed class ActivateGeneratorMinigame : PageConsole
{
    /// <summary>Seconds for which one sees the battery in the generator, and the jetpack without it.</summary>
    private const float Farewell = 2;

    public RepairStep step;
    public BatteryObject deadBattery = null!, jetpackBattery = null!;
    public JetpackScrew jetpackCoverScrew = null!;
    public JetpackCover jetpackCover = null!;
    public SceneObject generator = null!, jetpack = null!;
    public RestartGeneratorController generatorRestartInterface = null!;
    public CursorController m_cursor = null!;

    /// <summary>The sign of the key to press.</summary>
    public Sprite m_spamButton = null!;

    /// <summary>The current task, below the picture.</summary>
    public Label objectiveLabel = null!;

    /// <summary>Animated arrows: one for each step, and one for the loose screw.</summary>
    public SceneObject[] arrows = [];
    public AudioClip? enterBatterySound, jetpackAlertSound;

    /// <summary>For what the devices themselves sound like, as loud as they are in the room.</summary>
    public AudioSource? deviceSource;

    /// <summary>He works with keys or a gamepad. Whoever has only opened the page with a key has the mouse's arrow: two pointers would be one too many.</summary>
    private bool hasSteered;

    /// <summary>What he is to reach now, and the seconds that he has tried. After some minutes he is told how.</summary>
    private string objective = "";
    private float triedFor;

    private RepairPiece[] Pieces => [deadBattery, jetpackCoverScrew, jetpackBattery];

    public bool CanWorkOn(RepairStep wanted) => step == wanted && !alreadyLeaving && !IsMoving;

    /// <summary>The piece's turn is still to come.</summary>
    public bool IsAwaiting(RepairPiece piece) =>
        !alreadyLeaving && !IsMoving && (piece == jetpackCover ? step < RepairStep.Cover : piece == jetpackBattery && step < RepairStep.JetpackBattery);

    protected override void OnEnable()
    {
        base.OnEnable();
        hasSteered = false;
        ShowPieces();
        // Whoever comes back reads on where he was.
        Explain(objective.Length > 0 && triedFor >= PlaceTask.UntilMeans ? objective + PlaceTask.Means : objective);
        if (step == RepairStep.DeadBattery)
            CallLater(nameof(DeadBatteryDialog), 1);
    }

    protected override void OnFrame()
    {
        if (InputActionsSingleton.Instance.playerActions.Cancel.WasPressed)
            OnLeaveButton();
        var usesKeys = World.Interface.Scheme == ControlScheme.Controller && !alreadyLeaving;
        var isCarrying = step is RepairStep.DeadBattery or RepairStep.JetpackBattery || step == RepairStep.Screw && jetpackCoverScrew.screwLoosened;
        hasSteered |= !IsMoving && (World.Input.Devices.Active is Gamepad || IsSteering);
        ShowCursor(usesKeys && isCarrying && hasSteered);
        if (step == RepairStep.Restart)
            ExplainRestart();
        StepMeans();
        ShowSpamButton(usesKeys && !isCarrying && (step != RepairStep.Restart || generatorRestartInterface.ActiveSlider != null));
    }

    private static bool IsSteering => InputActionsSingleton.Instance.playerActions is var actions
        && (actions.Jump.WasPressed || actions.Move.Value + actions.DirectionalMove.Value + actions.UINavigate.Value != Vector2.Zero);

    public void OnLeaveButton()
    {
        if (!alreadyLeaving && !IsMoving && step != RepairStep.Done)
            Leave();
    }

    /// <summary>The piece at that position that can be taken now.</summary>
    public RepairPiece? PieceAt(Vector3 place) => Array.Find(Pieces, piece =>
        piece.CanBeTaken && piece.IsCarried && Vector3.Distance(piece.Object.LocalPosition, place) < 110);

    public void ShowCursor(bool newState) => m_cursor.Object.SetActive(newState);

    public void BatteryRemoved()
    {
        ForgetInstructions();
        Say("BatteryRemoved1");
        Say("LeftyRighty1");
        Go(RepairStep.Screw, "");
    }

    public void ScrewLoosened()
    {
        sourceToPlayOn?.PlayOnce(keySound);
        ForgetInstructions();
        SetObjective("RemoveScrew_Objective");
        ShowArrow();
    }

    public void ScrewRemoved()
    {
        ForgetInstructions();
        Say("OpenUp1");
        Go(RepairStep.Cover, "RemoveCover_Objective");
    }

    public void CoverRemoved()
    {
        ForgetInstructions();
        Say("ReplaceBattery1");
        Go(RepairStep.JetpackBattery, "Generator_BatteryRemovedObjective");
    }

    /// <summary>Its battery sits in the generator: the jetpack is lost for good.</summary>
    public void BreakJetpack()
    {
        Say("BreakJetpack1");
        deviceSource?.PlayOnce(jetpackAlertSound);
        Explain("JetpackBroken");
        JetpackFlight.Instance?.Break();
    }

    public void BatteryReplaced()
    {
        deviceSource?.PlayOnce(enterBatterySound);
        ForgetInstructions();
        Go(RepairStep.Restart, "", Farewell);
        BreakJetpack();
        Say("RestartGenerator1");
    }

    public void GeneratorRestarted()
    {
        ForgetInstructions();
        step = RepairStep.Done;
        alreadyLeaving = true;
        Move(-1);
        Switch?.SetUnusableMaterials();
        CallLater(nameof(KillMinigame), LeavingTime);
    }

    public void KillMinigame() => Finish();

    public void DeadBatteryDialog()
    {
        if (step == RepairStep.DeadBattery)
            Say("BatteryDead1");
    }

    /// <summary>First lets finished pieces disappear, then shows the next ones.</summary>
    public void ShowPieces()
    {
        var isRestarting = step >= RepairStep.Restart;
        Place(generator, !isRestarting);
        Place(jetpack, !isRestarting && step >= RepairStep.Screw);
        Place(deadBattery.Object, step == RepairStep.DeadBattery);
        Place(jetpackBattery.Object, !isRestarting && step >= RepairStep.Screw);
        Place(jetpackCover.Object, step is RepairStep.Screw or RepairStep.Cover);
        Place(jetpackCoverScrew.Object, step == RepairStep.Screw);
        Place(generatorRestartInterface.Object, isRestarting);
        ShowArrow();
    }

    /// <param name="rest">Seconds for which the present pieces stay.</param>
    private void Go(RepairStep next, string aim, float rest = 0.4f)
    {
        step = next;
        SetObjective(aim);
        // Words don't say which way, and the piece they are about is there already. Without any, the next piece is still to come.
        ShowArrow(isThere: aim.Length > 0);
        CallLater(nameof(ShowPieces), rest);
    }

    private void ShowArrow(bool isThere = true)
    {
        var shown = !isThere || step >= RepairStep.Restart ? null : step == RepairStep.Screw && jetpackCoverScrew.screwLoosened ? arrows[^1] : arrows[(int)step];
        foreach (var arrow in arrows)
            arrow.SetActive(arrow == shown);
    }

    private void ShowSpamButton(bool newState)
    {
        m_spamButton.Object.SetActive(newState);
        if (!newState)
            return;
        m_spamButton.Object.LocalPosition = step == RepairStep.Restart ? new Vector3(0, -230, 0) : jetpackCoverScrew.initialPos - new Vector3(0, 110, 0);
        m_spamButton.Name = InputActionsSingleton.Instance.SpriteOf(InputActionsSingleton.Instance.playerActions.Jump);
    }

    /// <summary>With the key that does it, whatever is in the player's hands by now.</summary>
    private void ExplainRestart()
    {
        var canStart = generatorRestartInterface.restartButton.Active;
        if (!canStart && generatorRestartInterface.ActiveSlider == null)
            return;
        var text = $"{InputActionsSingleton.Instance.SignOf(InputActionsSingleton.Instance.playerActions.Jump)}  {Utils.GetLoc(canStart ? "RestartGenerator" : "StopCoil_Objective")}";
        if (objectiveLabel.Text != text)
            objectiveLabel.Text = text;
    }

    private void SetObjective(string key)
    {
        (objective, triedFor) = (key, 0);
        Explain(key);
    }

    private void StepMeans()
    {
        if (objective.Length == 0 || triedFor >= PlaceTask.UntilMeans)
            return;
        triedFor += Time.Delta;
        if (triedFor >= PlaceTask.UntilMeans)
            Explain(objective + PlaceTask.Means);
    }

    private void Explain(string key)
    {
        objectiveLabel.Text = key.Length > 0 ? Utils.GetLoc(key) : "";
        objectiveLabel.Alpha = 0;
        objectiveLabel.Object.TweenAlpha(1, 0.25f);
    }

    private static void Place(SceneObject thing, bool state)
    {
        if (state && !thing.Active)
            thing.Appear();
        else if (!state)
            thing.SetActive(false);
    }

    /// <summary>Whoever is quicker than the voice does not hear how to do what he has done: the next words are said in time.</summary>
    internal static void ForgetInstructions() => InGameUIManager.Instance.CancelPlayRequestForDialogs(instructions);

    private static readonly string[] instructions = ["BatteryDead1", "LeftyRighty1", "OpenUp1", "ReplaceBattery1", "RestartGenerator1"];

    private static void Say(string line) => InGameUIManager.Instance.PlayDialog([line], canRepeat: true);
}
