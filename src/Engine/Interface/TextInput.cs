/*
 * Edits one line of text from the keyboard and shows it through a label and a caret widget.
 * OnSelect switches the input on and off; while it is selected, ReadKeys turns typed letters and
 * keys into calls of Edit and MoveCaret, and Fade makes the caret blink. Edit stores text through
 * the Value setter, which cuts it to the limit, refreshes the label and fires Changed. The caret
 * index, the mark and the blink time are shared by these methods, and MoveCaret resets the latter
 * two.
 */
namespace Velorn.Engine.Interface;

public enum TextInputKind { Anything, WholeNumber, Number, Name, Password }

/// <summary>A single-line text input. It receives the keyboard while its object is selected.</summary>
public sealed class TextInput : HitArea, IFades
{
    private const float BlinkTime = 0.5f;

    private string value = "";
    private string hint = "";
    private Label? label;
    /// <summary>
    /// Index of the gap before a character, from 0 to the length of the value.
    /// </summary>
    [NotCopied] private int caret;
    [NotCopied] private float sinceTyped;
    /// <summary>
    /// The caret's normal width, read when it is first placed, because marking stretches the
    /// widget. 0 means not read yet.
    /// </summary>
    [NotCopied] private float caretWidth;

    /// <summary>The whole text is marked: what comes next replaces it.</summary>
    [NotCopied] private bool isMarked;

    /// <summary>Shows the value, or a hint if it is empty.</summary>
    public Label? Label
    {
        get => label;
        set
        {
            label = value;
            Show();
        }
    }

    /// <summary>Stands where the next letter comes.</summary>
    public Widget? Caret { get; set; }

    public string Hint
    {
        get => hint;
        set
        {
            hint = value;
            Show();
        }
    }

    public TextInputKind Kind { get; set; }

    /// <summary>The most characters; 0 for no limit.</summary>
    public int Limit { get; set; }

    [field: NotCopied]
    public bool IsSelected { get; private set; }

    /// <summary>Fired when the value has changed, by the player or by code.</summary>
    public EventList<string> Changed { get; private set; } = new();

    /// <summary>Fired when the player confirms the value.</summary>
    public EventList<string> Submitted { get; private set; } = new();

    public string Value
    {
        get => value;
        set
        {
            var wanted = value ?? "";
            if (Limit > 0 && wanted.Length > Limit)
                wanted = wanted[..Limit];
            // Compared after cutting: with a limit of 3, setting "abcd" over "abc" fires nothing.
            if (this.value == wanted)
                return;
            this.value = wanted;
            // Code may set a shorter text while the caret stands further right.
            caret = Math.Min(caret, wanted.Length);
            Show();
            Changed.Fire(wanted);
        }
    }

    /// <summary>
    /// Answers false once the input is gone or no longer selected; OnSelect adds it again at the
    /// next selection.
    /// </summary>
    bool IFades.Fade(float seconds)
    {
        if (IsGone || !IsSelected)
            return false;
        sinceTyped += seconds;
        ShowCaret();
        return true;
    }

    /// <summary>Marks the whole text, so that typing replaces it.</summary>
    public void MarkAll()
    {
        // Comes first because MoveCaret clears the mark.
        MoveCaret(value.Length);
        isMarked = IsSelected && value.Length > 0;
        ShowCaret();
    }

    /// <summary>Takes what was typed in this frame.</summary>
    internal void ReadKeys(bool endsItself)
    {
        var keyboard = World.Input.Keyboard;
        foreach (var letter in keyboard.Text)
        {
            // The letter replaces everything, so the length limit needs no check here.
            if (isMarked && Accepts(letter))
                Edit(letter.ToString(), 1);
            else if (Accepts(letter) && (Limit == 0 || value.Length < Limit))
                Edit(value.Insert(caret, letter.ToString()), caret + 1);
        }
        // Keys are handled after all letters of the frame, so a Backspace acts on the text
        // including those.
        foreach (var key in keyboard.Typed)
        {
            switch (key)
            {
                // Must stand before the plain cases, which would remove a single character only.
                case Key.Backspace or Key.Delete when isMarked:
                    Edit("", 0);
                    break;
                // In "abc" with the caret at 2 this removes the "b" and leaves the caret at 1.
                case Key.Backspace when caret > 0:
                    Edit(value.Remove(caret - 1, 1), caret - 1);
                    break;
                case Key.Delete when caret < value.Length:
                    Edit(value.Remove(caret, 1), caret);
                    break;
                case Key.LeftArrow:
                    MoveCaret(caret - 1);
                    break;
                case Key.RightArrow:
                    MoveCaret(caret + 1);
                    break;
                case Key.Home:
                    MoveCaret(0);
                    break;
                case Key.End:
                    MoveCaret(value.Length);
                    break;
                case Key.Return or Key.PadEnter:
                    Submitted.Fire(value);
                    if (endsItself)
                        End();
                    // Keys typed after the confirmation in the same frame are dropped.
                    return;
                case Key.Escape when endsItself:
                    End();
                    return;
                // On the player's own keyboard, A may be on another key.
                case var letter when (keyboard.IsHeld(Key.LeftControl) || keyboard.IsHeld(Key.RightControl)) && keyboard.NameOf(letter) == "A":
                    MarkAll();
                    break;
            }
        }
    }

    protected internal override void OnEnable()
    {
        // Re-enabled within a frame, it stays selected.
        OnSelect(World.Interface.Selected == Object);
        // OnSelect returns early when the state is unchanged, so the label is refreshed here in
        // any case.
        Show();
    }

    protected internal override void OnDisable() => OnSelect(false);

    private void OnSelect(bool selected)
    {
        if (IsSelected == selected)
            return;
        // Set before the calls below, since the hint, the highlight and the caret all depend on
        // it.
        IsSelected = selected;
        World.Input.WantsText = selected;
        if (selected)
        {
            World.Interface.Selected = Object;
            World.Interface.Fades.Add(this);
        }
        MoveCaret(value.Length);
        Show();
    }

    private void OnHover(bool hovered) => Light(hovered);

    private void End()
    {
        World.Interface.Selected = null;
        World.Interface.Hovered = Object;
    }

    /// <summary>
    /// The caret is set before the value so that listeners of Changed find it in its new place.
    /// MoveCaret then clamps it again, as a listener may have changed the text, and clears the mark
    /// even if the value stayed the same.
    /// </summary>
    private void Edit(string text, int newCaret)
    {
        caret = newCaret;
        Value = text;
        MoveCaret(newCaret);
    }

    private void MoveCaret(int place)
    {
        // Clamping lets the arrow keys pass -1 or one past the end without a check.
        caret = Math.Clamp(place, 0, value.Length);
        (isMarked, sinceTyped) = (false, 0);
        ShowCaret();
    }

    /// <summary>
    /// Checks typed letters only, one at a time; text set by code is not filtered. Unfinished
    /// numbers such as "-" or "." can therefore be the value. A minus is taken only at the very
    /// start: with "12", at caret 0 but not at caret 2.
    /// </summary>
    private bool Accepts(char letter) => Kind switch
    {
        TextInputKind.WholeNumber => char.IsAsciiDigit(letter) || letter == '-' && caret == 0 && !value.StartsWith('-'),
        TextInputKind.Number => char.IsAsciiDigit(letter) || letter == '-' && caret == 0 && !value.StartsWith('-')
            || letter == '.' && !value.Contains('.'),
        TextInputKind.Name => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_' or '\'',
        _ => !char.IsControl(letter),
    };

    private void Show()
    {
        if (label == null)
            return;
        // Typed characters must appear as they are, not be read as markup.
        label.UsesMarkup = false;
        // A password shows one dot per character, so caret indices fit the shown text too.
        label.Text = value == "" && !IsSelected ? hint : Kind == TextInputKind.Password ? new string('•', value.Length) : value;
        label.Alpha = value == "" && !IsSelected ? 0.55f : 1;
        Light(World.Interface.Hovered == Object);
        ShowCaret();
    }

    private void Light(bool lit)
    {
        if (Get<Sprite>() is { } field)
            field.Highlight = lit || IsSelected ? 1 : 0;
    }

    private void ShowCaret()
    {
        if (Caret == null || label == null)
            return;
        // Visible for half a second, hidden for the next: at 0.3 and 1.2 seconds it shows, at 0.7
        // it does not. Over marked text it stays on.
        Caret.Enabled = IsSelected && (isMarked || sinceTyped % (2 * BlinkTime) < BlinkTime);
        if (!IsSelected)
            return;
        // Over marked text the caret gets as wide as that.
        if (caretWidth == 0)
            caretWidth = Caret.Width;
        var end = label.Layout.CaretAt(value.Length);
        (Caret.Width, Caret.Alpha) = isMarked ? (end - label.Layout.CaretAt(0), 0.4f) : (caretWidth, 1);
        // Turns a distance from the label's left edge into one from its pivot: at width 200 and
        // pivot 0.5, a caret at 30 gives -70. For marked text it is the middle of the text.
        var x = (isMarked ? (label.Layout.CaretAt(0) + end) / 2 : label.Layout.CaretAt(caret)) - label.Width * label.Pivot.X;
        Caret.Object.Position = label.Object.ToWorld(new Vector3(x, label.Height * (0.5f - label.Pivot.Y), 0));
    }
}
