/*
 * Holds one yes-or-no question at a time over the editor, with the pending action doubling as the
 * open state. Build must run first, as it makes the hidden card and both buttons. Ask fills and
 * shows the card, and a click or a released Escape ends in Close, which runs the action only on
 * yes.
 */
namespace Velorn.Game.Editor;

/// <summary>A question before something is lost. Escape means no.</summary>
internal sealed class EditorQuestion : Component
{
    private const float Width = 860, Height = 300;

    private static EditorQuestion? instance;

    private SceneObject card = null!, no = null!;
    private Label title = null!, sentence = null!;
    private LevelEditorController editor = null!;
    private Action? agreed;
    private long closedIn = -1;

    /// <summary>
    /// Follows from the stored action alone, so Ask opens the question and Close ends it by setting
    /// the field to null.
    /// </summary>
    public bool IsOpen => agreed != null;

    /// <summary>Escape closes it instead of pausing. Valid in the frame after closing too.</summary>
    public static bool TakesEscape => instance.Exists() && (instance.IsOpen || instance.closedIn == instance.Time.Frame);

    internal static EditorQuestion Build(SceneObject parent, LevelEditorController editor)
    {
        var holder = new SceneObject("Question", parent);
        holder.Add<Panel>(panel => panel.Order = 6);
        return instance = holder.Add<EditorQuestion>(made =>
        {
            made.editor = editor;
            made.card = holder.AddCard("Card", new Vector2(Width, Height)).Object;
            made.card.Add<HitArea>();
            made.title = made.card.AddLabel("Title", "", new Vector2(Width - 60, 60), new Vector2(0, 95));
            made.sentence = made.card.AddLabel("Sentence", "", new Vector2(Width - 60, 80), new Vector2(0, 20));
            made.sentence.FontSize = Theme.SmallSize;
            made.no = made.AddAnswer("No", -150, () => made.Close(null));
            // Reads the action at the click, since none is set yet while building, and passes it
            // on before Close clears the field.
            made.AddAnswer("Yes", 150, () => made.Close(made.agreed));
            made.card.SetActive(false);
        });
    }

    /// <param name="question">Its text key, as is the explanation.</param>
    /// <param name="agreed">Called on yes.</param>
    public void Ask(string question, string explanation, Action agreed)
    {
        (title.Text, sentence.Text, this.agreed) = (Utils.GetLoc(question), Utils.GetLoc(explanation), agreed);
        card.SetActive(true);
        // Starts on No, so confirming at once loses nothing.
        Highlight.Move(no);
    }

    protected override void OnFrame()
    {
        if (IsOpen && World.Input.Keyboard.WasReleased(Key.Escape))
            Close(null);
    }

    private SceneObject AddAnswer(string key, float x, Action answer)
    {
        // The height gives y = -300 / 2 + 55 = -95, mirroring the title at 95.
        var button = card.AddButton(key, "", new Vector2(255, 60), new Vector2(x, -Height / 2 + 55)).Reading(key, Theme.TextSize);
        button.Clicked.Listen(answer);
        return button.Object;
    }

    /// <summary>
    /// The answer runs last, when the state is already cleared, so it may itself call Ask without
    /// the new question being closed again.
    /// </summary>
    private void Close(Action? answer)
    {
        (agreed, closedIn) = (null, Time.Frame);
        editor.IgnorePresentClick();
        card.SetActive(false);
        Highlight.Clear();
        answer?.Invoke();
    }
}
