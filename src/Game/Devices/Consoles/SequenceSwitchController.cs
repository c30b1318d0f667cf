namespace Velorn.Game.Devices;

/// <summary>
/// A console that requires coloured switches to be pressed in a certain order. The switches report to it. Its
/// lamps show the number of correct steps.
/// </summary>
public sealed class SequenceSwitchController : Component
{
    public enum SwitchType { RED, GREEN, BLUE, CYAN, ORANGE, YELLOW, WHITE, MAGENTA }

    private const float MistakeTime = 2, Blink = 0.84f, Dark = 0.08f;

    /// <summary>Seconds from the last step until the completion is told.</summary>
    private const float CompletionTime = 3.8f;

    /// <summary>In the order in which they were pressed.</summary>
    private readonly List<SwitchType> m_currentlyDownTypes = [];

    private int currentSequenceIndex;
    private bool _sequenceCompleted;

    /// <summary>A result is being shown; presses are ignored.</summary>
    private bool _busy;

    public List<SwitchType> requiredSequence = [];
    public bool resetOnMistake = true;

    /// <summary>A placeholder for another console, without a function of its own.</summary>
    public bool isPlaceHolder;

    /// <summary>One lamp for each step.</summary>
    public SceneObject[] m_LEDIndicators = [];

    /// <summary>When it is solved. Otherwise they stay lit.</summary>
    public bool lampsBlink = true;

    /// <summary>Its own lamp, and others that show its state too.</summary>
    public RealtimeCeilingLight? m_screenLight;
    public RealtimeCeilingLight[] associatedLights = [];

    public AudioSource? audioSource;
    public AudioClip? mistakeSound;
    public AudioClip? resetSound;
    public AudioClip? stepSuccessSound;
    public AudioClip? sequenceSuccessSound;

    /// <summary>The last step was right. The completion follows once its lamps have shown that.</summary>
    public EventList onLastStep = new();

    public EventList onSequenceComplete = new();
    public EventList onSequenceReset = new();

    /// <summary>Its lamps show that it is solved, now or since an earlier visit.</summary>
    public EventList onShownComplete = new();

    public EventList onStepSuccess = new();
    public EventList onStepMistake = new();

    public bool IsBusy => _busy;

    public bool IsCompleted => _sequenceCompleted;

    /// <summary>A mistake is being shown.</summary>
    public bool IsResetting => _busy && !_sequenceCompleted;

    public int GetCurrentSequenceIndex => currentSequenceIndex;

    protected override void OnStart()
    {
        if (!_sequenceCompleted)
            SetupStep(0);
        SetScreenLight(true);
    }

    /// <summary>Called by a switch that was pressed.</summary>
    public void OnSwitchDown(SwitchType _type)
    {
        if (isPlaceHolder || _sequenceCompleted)
            return;
        // Whoever begins anew need not wait until his mistake has been shown.
        if (_busy && requiredSequence.Count > 0 && _type == requiredSequence[0])
            BeginAnew();
        if (!m_currentlyDownTypes.Contains(_type))
            m_currentlyDownTypes.Add(_type);
        if (_busy || requiredSequence.Count == 0)
            return;
        if (_type == requiredSequence[currentSequenceIndex])
            TakeStep();
        else if (resetOnMistake && StepsEndingWith(_type) is > 0 and var steps)
            StepBack(steps);
        else
            RefuseStep();
    }

    /// <summary>Called by a switch that was released.</summary>
    public void OnSwitchUp(SwitchType _type)
    {
        if (!isPlaceHolder && !_busy && !_sequenceCompleted)
            m_currentlyDownTypes.Remove(_type);
    }

    public void ResetSequence()
    {
        if (_sequenceCompleted)
            return;
        audioSource?.PlayOnce(resetSound);
        BeginAnew();
    }

    private void BeginAnew()
    {
        CancelCalls(nameof(ResetSequence));
        _busy = false;
        m_currentlyDownTypes.Clear();
        SetupStep(0);
        foreach (var light in Lights)
            light.SetLightToDefault();
        onSequenceReset.Fire();
    }

    /// <summary>Solves it, whatever was pressed.</summary>
    public void OnSequenceComplete()
    {
        if (_sequenceCompleted)
            return;
        _sequenceCompleted = _busy = true;
        CancelCalls(nameof(ResetSequence));
        StartRoutine(CompleteSequence());
        onLastStep.Fire();
    }

    /// <summary>Shows that it was solved before, without telling anybody.</summary>
    public void CompleteInstant()
    {
        _sequenceCompleted = _busy = true;
        CancelCalls(nameof(ResetSequence));
        ShowLamps(m_LEDIndicators.Length);
        onShownComplete.Fire();
    }

    public void SetScreenLight(bool _newState)
    {
        if (m_screenLight.Exists() && m_screenLight.GetState() != _newState)
            m_screenLight.Activate();
    }

    private IEnumerable<RealtimeCeilingLight> Lights =>
        associatedLights.Prepend(m_screenLight).Where(light => light.Exists())!;

    private void SetupStep(int _newStep)
    {
        currentSequenceIndex = _newStep;
        ShowLamps(_newStep);
        // Switches that are already held count if they are in the right order.
        if (_newStep < m_currentlyDownTypes.Count && m_currentlyDownTypes[_newStep] == requiredSequence[_newStep])
            OnSwitchDown(requiredSequence[_newStep]);
    }

    private void TakeStep()
    {
        if (currentSequenceIndex >= requiredSequence.Count - 1)
        {
            OnSequenceComplete();
        }
        else
        {
            audioSource?.PlayOnce(stepSuccessSound);
            MoveToNextStep();
        }
        onStepSuccess.Fire();
    }

    /// <summary>Goes on without a press. The last step must be taken.</summary>
    public void MoveToNextStep()
    {
        if (!_sequenceCompleted && currentSequenceIndex + 1 < requiredSequence.Count)
            SetupStep(currentSequenceIndex + 1);
    }

    /// <summary>How many steps of the beginning were pressed last, with this one: somebody may have begun anew in the middle.</summary>
    private int StepsEndingWith(SwitchType last)
    {
        SwitchType[] pressed = [.. requiredSequence.Take(currentSequenceIndex), last];
        var steps = currentSequenceIndex;
        while (steps > 0 && !requiredSequence.Take(steps).SequenceEqual(pressed.TakeLast(steps)))
            steps--;
        return steps;
    }

    private void StepBack(int steps)
    {
        audioSource?.PlayOnce(stepSuccessSound);
        SetupStep(steps);
        onStepSuccess.Fire();
    }

    private void RefuseStep()
    {
        StuckWatch.PlayerFailed();
        audioSource?.PlayOnce(mistakeSound);
        if (resetOnMistake)
        {
            _busy = true;
            CallLater(nameof(ResetSequence), MistakeTime);
            ShowLamps(0);
            foreach (var light in Lights)
                light.SetLightToRed();
        }
        onStepMistake.Fire();
    }

    private IEnumerator<Wait> CompleteSequence()
    {
        audioSource?.PlayOnce(sequenceSuccessSound);
        foreach (var light in Lights)
            light.SetLightToGreen();
        SetScreenLight(false);
        // Dark only for an instant, and lit first and last: if they went out after the last step, it would look like a mistake.
        for (var blink = 0; blink < 5; blink++)
        {
            var isLit = blink % 2 == 0;
            ShowLamps(isLit || !lampsBlink ? m_LEDIndicators.Length : 0);
            yield return Wait.Seconds(isLit ? Blink : Dark);
        }
        SetScreenLight(true);
        yield return Wait.Seconds(CompletionTime - 3 * Blink - 2 * Dark);
        onSequenceComplete.Fire();
        onShownComplete.Fire();
        yield return Wait.Seconds(5);
        foreach (var light in associatedLights)
            light.SetLightToDefault();
    }

    /// <param name="lit">The number of lit lamps.</param>
    private void ShowLamps(int lit)
    {
        for (var i = 0; i < m_LEDIndicators.Length; i++)
            m_LEDIndicators[i].SetActive(i < lit);
    }
}
