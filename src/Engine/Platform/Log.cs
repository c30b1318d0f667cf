namespace Velorn.Engine.Platform;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>
/// The developer log. Immediate repetitions of a line, and repeated errors of one
/// place, are printed once, so that a fault in a frame hook does not flood the log. Thread-safe.
/// </summary>
public static class Log
{
    private const int Kept = 500;

    private static readonly Lock writing = new();
    private static readonly Queue<LogLine> recent = new();
    private static readonly HashSet<string> seenPlaces = [];
    private static LogLine last;

    /// <summary>Raised for every line that is not a repetition.</summary>
    public static event Action<LogLine>? Written;

    public static IReadOnlyCollection<LogLine> Recent
    {
        get
        {
            lock (writing)
                return recent.ToArray();
        }
    }

    /// <summary>Errors since the last <see cref="Clear"/>, repetitions included.</summary>
    public static int ErrorCount { get; private set; }

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warn(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>An error of one place in the code or the scene: only its first one is printed.</summary>
    public static void ErrorAt(string place, Exception error)
    {
        lock (writing)
        {
            if (!seenPlaces.Add(place + error.GetType().Name))
            {
                ErrorCount++;
                return;
            }
        }
        Write(LogLevel.Error, $"{place}: {error}");
    }

    /// <summary>A warning that is printed once.</summary>
    public static void WarnOnce(string text)
    {
        lock (writing)
        {
            if (!seenPlaces.Add(text))
                return;
        }
        Warn(text);
    }

    public static void Clear()
    {
        lock (writing)
        {
            recent.Clear();
            seenPlaces.Clear();
            last = default;
            ErrorCount = 0;
        }
    }

    private static void Write(LogLevel level, string text)
    {
        var line = new LogLine(level, OutsideText.WithoutControls(text));
        lock (writing)
        {
            if (level == LogLevel.Error)
                ErrorCount++;
            if (line == last)
                return;
            last = line;
            recent.Enqueue(line);
            if (recent.Count > Kept)
                recent.Dequeue();
        }
        Written?.Invoke(line);
    }
}
