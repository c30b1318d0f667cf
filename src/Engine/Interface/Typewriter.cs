namespace Velorn.Engine.Interface;

/// <summary>
/// Writes the text of its object's label letter by letter, in real time. It starts over whenever it is enabled;
/// disabling it shows the whole text.
/// </summary>
public sealed class Typewriter : Component
{
    private float shown;

    public float CharactersPerSecond { get; set; } = 40;

    public EventList Finished { get; private set; } = new();

    public bool IsWriting { get; private set; }

    /// <summary>Gives the label a new text and starts writing it.</summary>
    public void Write(string text)
    {
        if (Get<Label>() is { } label)
            label.Text = text;
        Restart();
    }

    public void Restart()
    {
        if (!Enabled || Get<Label>() is not { } label)
            return;
        shown = 0;
        label.ShownCharacters = 0;
        IsWriting = true;
    }

    /// <summary>Shows the rest at once.</summary>
    public void Finish()
    {
        if (!IsWriting)
            return;
        ShowAll();
        Finished.Fire();
    }

    protected internal override void OnEnable() => Restart();

    protected internal override void OnDisable() => ShowAll();

    protected internal override void OnFrame()
    {
        if (!IsWriting || Get<Label>() is not { } label)
            return;
        shown += Time.RealDelta * CharactersPerSecond;
        if (shown >= label.CharacterCount)
            Finish();
        else
            label.ShownCharacters = (int)shown;
    }

    private void ShowAll()
    {
        IsWriting = false;
        if (Get<Label>() is { } label)
            label.ShownCharacters = int.MaxValue;
    }
}
