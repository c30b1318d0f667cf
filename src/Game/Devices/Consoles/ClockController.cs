using System.Globalization;

namespace Velorn.Game.Devices;

/// <summary>A clock with a date. The date, as displayed, is a keypad's code.</summary>
public sealed class ClockController : Component
{
    public KeycodeController? keycode;
    public Label? clockDateLabel;
    public Label? clockTimeLabel;

    /// <summary>Replaced in tests.</summary>
    internal Func<DateTime> Now { get; set; } = () => DateTime.Now;

    private (DateTime Minute, string Language) shown;

    protected override void OnEnable()
    {
        shown = default;
        Refresh();
        CallRepeatedly(nameof(Refresh), 1, 1);
    }

    protected override void OnDisable() => CancelCalls(nameof(Refresh));

    public void Refresh()
    {
        var now = Now();
        var wanted = (now.Date.AddMinutes((int)now.TimeOfDay.TotalMinutes), World.Texts.Language);
        if (shown == wanted)
            return;
        shown = wanted;
        var (first, second) = IsDayFirst() ? (now.Day, now.Month) : (now.Month, now.Day);
        if (clockTimeLabel.Exists())
            clockTimeLabel.Text = now.ToString("t", CultureInfo.CurrentCulture);
        if (clockDateLabel.Exists())
            clockDateLabel.Text = $"{first:00}/{second:00}";
        if (!keycode.Exists())
            return;
        keycode.keycode.combination = Digits(first, second);
        // Many are used to the day before the month, or the other way round.
        keycode.keycode.otherCombination = Digits(second, first);
    }

    /// <summary>As the language writes its days.</summary>
    private static bool IsDayFirst()
    {
        var form = Utils.GetLoc("DayForm", "", "<month>", "<day>");
        return form.IndexOf("<day>", StringComparison.Ordinal) < form.IndexOf("<month>", StringComparison.Ordinal);
    }

    private static List<int> Digits(int first, int second) => [first / 10, first % 10, second / 10, second % 10];
}
