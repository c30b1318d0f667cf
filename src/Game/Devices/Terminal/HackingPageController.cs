namespace Velorn.Game.Devices;

/// <summary>
/// A melody to be replayed note by note. Each note adds its sign to the code; a wrong one starts over. Reports to its parents
/// when it is solved. Enabling it resets it.
/// </summary>
public sealed partial class HackingPageController : Component
{
    /// <summary>The note buttons, by the number of the key that also plays them.</summary>
    public SceneObject?[] hackButton = [];

    public Label m_codeDisplayLabel = null!;
    public string m_correctCombination = "";

    /// <summary>Displayed before anything was played. At least as long as the code.</summary>
    public string m_defaultCombination = "@$=?+";
    public int m_currentIndex;
    public Colour m_defaultColor, m_successColor, m_wrongColor;
    public SceneObject m_successPopup = null!;

    /// <summary>Plays the melody as its click sound.</summary>
    public Button m_listenButton = null!;
    public readonly List<NoteButtonController> m_buttons = [];

    /// <summary>Seconds that the notes of the whole melody take.</summary>
    public float m_successClipDuration = 1.5f;

    /// <summary>Plays the melody when it was right: the terminal's own, as it is heard beyond the end of the page.</summary>
    public AudioSource answer = null!;

    /// <summary>Seconds between the melody's notes.</summary>
    public float m_beat = 0.42f;

    /// <summary>Seconds until the page begins to close. The melody's end is heard beyond it.</summary>
    private const float LongestAnswer = 1.4f;

    private Routine? showing;

    private static readonly Vector3 tiny = new(0.0001f);

    /// <summary>Reset when the page is enabled again.</summary>
    public bool IsSolved { get; private set; }

    protected override void OnEnable()
    {
        CancelAllCalls();
        StopShowing();
        IsSolved = false;
        m_currentIndex = 0;
        m_successPopup.SetActive(false);
        m_buttons.Clear();
        m_buttons.AddRange(Object.GetAllInChildren<NoteButtonController>());
        m_listenButton = Object.FindChild("Listen/Background")!.Get<Button>()!;
        m_successClipDuration = m_correctCombination.Length * m_beat;
        Clear();
        CallLater(nameof(SelectFirstButton), 0.2f);
    }

    protected override void OnFrame()
    {
        if (PlayerControl.Instance is { IsPaused: true })
            return;
        for (var digit = 0; digit < 10; digit++)
        {
            if (!World.Input.Keyboard.WasPressed(Key.Key0 + digit) && !World.Input.Keyboard.WasPressed(Key.Pad0 + digit))
                continue;
            if (digit < hackButton.Length)
                hackButton[digit]?.Send("OnClick");
            return;
        }
    }

    /// <param name="param">The note's sign.</param>
    public void OnHackingKeyPressed(object[] param)
    {
        if (!m_listenButton.Enabled || param is not [string { Length: > 0 } sign, ..])
            return;
        m_codeDisplayLabel.Text = m_codeDisplayLabel.Text.ReplaceAt(m_currentIndex, sign[0]);
        if (sign[0] != m_correctCombination[m_currentIndex])
        {
            DisableButtons();
            m_codeDisplayLabel.Colour = m_wrongColor;
            m_currentIndex = 0;
            CallLater(nameof(Clear), 0.5f);
        }
        else if (m_currentIndex >= m_correctCombination.Length - 1)
        {
            IsSolved = true;
            m_codeDisplayLabel.Colour = m_successColor;
            DisableButtons();
            // He reads it while the melody answers him, and then sees it happen.
            ShowSuccessPopup();
            CallLater(nameof(PlaySuccess), 0.3f);
            CallLater(nameof(OnWin), MathF.Min(m_successClipDuration, LongestAnswer));
        }
        else
        {
            m_currentIndex++;
        }
    }

    /// <summary>Highlights each key while the melody plays its note, for players who can't hear it.</summary>
    public void ShowMelody()
    {
        StopShowing();
        showing = StartRoutine(LightKeys());
    }

    private IEnumerator<Wait> LightKeys()
    {
        // Counted from the start: what each wait lasts too long, until the next frame, would add up to half a beat.
        var next = Time.Now;
        foreach (var sign in m_correctCombination)
        {
            var key = m_buttons.Find(note => note.Sign == sign.ToString())?.Get<Button>();
            Light(key, true);
            next += m_beat;
            // A short gap separates repeated notes.
            yield return Wait.Seconds(next - m_beat * 0.2f - Time.Now);
            Light(key, false);
            yield return Wait.Seconds(next - Time.Now);
        }
    }

    private void StopShowing()
    {
        StopRoutine(showing);
        foreach (var note in m_buttons)
            Light(note.Get<Button>(), false);
    }

    /// <summary>Uses the code's colour, because the hover colour would look like a selected key.</summary>
    private static void Light(Button? key, bool isLit)
    {
        if (key == null)
            return;
        key.HoverColour = isLit ? Theme.Cyan : Theme.ButtonHovered;
        key.NormalColour = isLit ? Theme.Cyan : Theme.Button;
    }

    public void EnableButtons()
    {
        SetButtons(true);
        foreach (var note in m_buttons)
            note.Get<KeyNavigation>()?.Up = m_listenButton.Object;
    }

    public void DisableButtons() => SetButtons(false);

    public void SelectFirstButton() => Highlight.Move(GetFirstHackingButton());

    public SceneObject? GetFirstHackingButton() => m_buttons.Count > 0 ? m_buttons[0].Object : null;

    public void Clear()
    {
        (m_codeDisplayLabel.Text, m_codeDisplayLabel.Colour) = (m_defaultCombination, m_defaultColor);
        EnableButtons();
    }

    public void PlaySuccess() => answer.PlayOnce(m_listenButton.ClickSound);

    public void ShowSuccessPopup()
    {
        m_successPopup.SetActive(true);
        m_successPopup.LocalScale = tiny;
        m_successPopup.Get<Panel>()!.Alpha = 0;
        m_successPopup.TweenAlpha(1, 0.5f);
        m_successPopup.TweenScale(Vector3.One, 0.5f);
    }

    public void HideSuccessPopup()
    {
        m_successPopup.TweenAlpha(0, 0.5f);
        m_successPopup.TweenScale(tiny, 0.5f);
        CallLater(nameof(DisableSuccessPopup), 0.5f);
    }

    public void DisableSuccessPopup() => m_successPopup.SetActive(false);

    public void OnWin()
    {
        CancelCalls(nameof(OnWin));
        AchievementsController.Instance.Unlock("TerminalHacked");
        HideSuccessPopup();
        Object.SendUpwards("SuccessfullyHacked");
        Object.SendUpwards("SwitchToRoomControl");
    }

    private void SetButtons(bool areReady)
    {
        foreach (var note in m_buttons)
            note.Get<Button>()?.Enabled = areReady;
        m_listenButton.Enabled = areReady;
    }
}
