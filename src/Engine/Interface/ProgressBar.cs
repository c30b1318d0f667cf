namespace Velorn.Engine.Interface;

/// <summary>Shows a part of a whole, 0 to 1.</summary>
public class ProgressBar : HitArea
{
    private float value;

    /// <summary>Filled as far as the value goes.</summary>
    public Sprite? Foreground { get; set; }

    /// <summary>Sits at the value's place along the bar.</summary>
    public Widget? Thumb { get; set; }

    public FillDirection Direction { get; set; }

    /// <summary>Number of positions; 0 or 1 lets the value be anything.</summary>
    public int Steps { get; set; }

    /// <summary>Told whenever the value really changes, by the player or by code.</summary>
    public EventList<float> Changed { get; private set; } = new();

    public float Value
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

/// <summary>A progress bar that the player sets.</summary>
public sealed class Slider : ProgressBar;
