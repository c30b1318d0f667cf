namespace Velorn.Engine.Interface;

public enum TextInputKind { Anything, WholeNumber, Number, Name, Password }

/// <summary>A line that the player writes. It takes the keyboard while its object is the selected one.</summary>
public sealed class TextInput : HitArea
{
    private string value = "";

    /// <summary>Shows the value, or the hint while there is none.</summary>
    public Label? Label { get; set; }

    public string Hint { get; set; } = "";

    public TextInputKind Kind { get; set; }

    /// <summary>The most characters; 0 for no limit.</summary>
    public int Limit { get; set; }

    public bool IsSelected { get; private set; }

    /// <summary>Told whenever the value really changes, by the player or by code.</summary>
    public EventList<string> Changed { get; private set; } = new();

    /// <summary>Told with the value when the player confirms it.</summary>
    public EventList<string> Submitted { get; private set; } = new();

    public string Value
    {
        get => value;
        set
        {
            if (this.value == value)
                return;
            this.value = value;
            Changed.Fire(value);
        }
    }
}
