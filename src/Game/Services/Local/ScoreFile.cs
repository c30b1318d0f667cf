using System.Globalization;

namespace Velorn.Game.Services.Local;

/// <summary>All scores on this computer, with date and player.</summary>
internal sealed class ScoreFile(string path)
{
    private List<Entry>? entries;

    /// <summary>Some could not be written yet.</summary>
    public bool IsBehind { get; private set; }

    private List<Entry> Entries => entries ??= Read();

    private readonly record struct Entry(string Leaderboard, long Value, string Slot, string Player, DateTime Time);

    /// <summary>The same score of the same player is stored once.</summary>
    /// <exception cref="IOException">It could not be written. It will be written with the next one.</exception>
    public void Add(string leaderboard, long value, string slot, string player)
    {
        if (!Entries.Exists(entry => entry.Leaderboard == leaderboard && entry.Value == value && entry.Slot == slot))
            Entries.Add(new Entry(leaderboard, value, slot, player, DateTime.Now));
        Write();
    }

    public ScorePage Page(string leaderboard, ScoreSpan span, int rows, string slot)
    {
        var since = span switch
        {
            ScoreSpan.Today => DateTime.Today,
            ScoreSpan.ThisWeek => DateTime.Today.AddDays(-6),
            _ => DateTime.MinValue,
        };
        var here = Entries.Where(entry => entry.Leaderboard == leaderboard && entry.Time >= since);
        var ranked = (Leaderboards.IsPoints(leaderboard) ? here.OrderByDescending(entry => entry.Value) : here.OrderBy(entry => entry.Value))
            .Select((entry, index) => new Score(entry.Value, index + 1, entry.Player, entry.Time, entry.Slot == slot)).ToArray();
        return new ScorePage(leaderboard, true, Array.Find(ranked, score => score.IsOwn), ranked[..Math.Min(rows, ranked.Length)]);
    }

    /// <summary>A player's scores go with him.</summary>
    public void Forget(string slot)
    {
        if (Entries.RemoveAll(entry => entry.Slot == slot) > 0)
            Write();
    }

    public void Write()
    {
        IsBehind = true;
        StringDocument.WriteFile(path, Entries.Select((entry, index) => new KeyValuePair<string, string>(
            index.ToString(CultureInfo.InvariantCulture),
            string.Join('\n', entry.Leaderboard, entry.Value.ToString(CultureInfo.InvariantCulture), entry.Slot, entry.Player.ReplaceLineEndings(" "),
                entry.Time.ToString("s", CultureInfo.InvariantCulture)))));
        IsBehind = false;
    }

    private List<Entry> Read()
    {
        try
        {
            if (File.Exists(path))
                return [.. StringDocument.ReadFile(path).Values.Select(Parse).OfType<Entry>()];
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Warn($"The scores cannot be read, they start anew: {error.Message}");
            File.Move(path, path + ".damaged", overwrite: true);
        }
        return [];
    }

    private static Entry? Parse(string text) =>
        text.Split('\n') is [var leaderboard, var value, var slot, var player, var time]
        && long.TryParse(value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var score)
        && DateTime.TryParseExact(time, "s", CultureInfo.InvariantCulture, DateTimeStyles.None, out var when)
            ? new Entry(leaderboard, score, slot, player, when)
            : null;
}
