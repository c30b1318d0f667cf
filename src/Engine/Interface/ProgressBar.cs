namespace Velorn.Engine.Interface;

/// <summary>Shows a part of a whole, 0 to 1.</summary>
public class ProgressBar : HitArea
{
    private float value;
    private Sprite? foreground;
    private Widget? thumb;

    /// <summary>Filled up to the value.</summary>
    public Sprite? Foreground
    {
        get => foreground;
        set
        {
            foreground = value;
            Show();
        }
    }

    /// <summary>Placed at the value's position.</summary>
    public Widget? Thumb
    {
        get => thumb;
        set
        {
            thumb = value;
            Show();
        }
    }

    public FillDirection Direction { get; set; }

    /// <summary>The number of possible values; 0 or 1 for no steps.</summary>
    public int Steps { get; set; }

    /// <summary>Fired when the value has changed, by the player or by code.</summary>
    public EventList<float> Changed { get; private set; } = new();

    public float Value
    {
        get => value;
        set
        {
            var wanted = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : 0;
            if (Steps > 1)
                wanted = MathF.Round(wanted * (Steps - 1)) / (Steps - 1);
            if (this.value == wanted)
                return;
            this.value = wanted;
            Show();
            Changed.Fire(wanted);
        }
    }

    private protected bool IsUpright => Direction is FillDirection.BottomToTop or FillDirection.TopToBottom;

    private protected bool IsReversed => Direction is FillDirection.RightToLeft or FillDirection.TopToBottom;

    protected internal override void OnEnable() => Show();

    private void Show()
    {
        if (foreground != null)
        {
            foreground.FillDirection = Direction;
            foreground.Fill = value;
        }
        if (thumb == null || Object == null)
            return;
        var track = Body;
        var part = IsReversed ? 1 - value : value;
        var place = IsUpright
            ? new Vector3(track.Centre.X, track.Y + track.Height * part, 0)
            : new Vector3(track.X + track.Width * part, track.Centre.Y, 0);
        if (thumb.Object.Parent == Object)
            thumb.Object.LocalPosition = place;
        else
            thumb.Object.Position = Object.ToWorld(place);
    }
}
