namespace Velorn.Engine.Timing;

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum Kind { Frame, EndOfFrame, Seconds, RealSeconds, Until, Routine }

    internal readonly Kind For;
    internal readonly float Amount;
    internal readonly object? Subject;

    private Wait(Kind kind, float amount = 0, object? subject = null)
    {
        For = kind;
        Amount = amount;
        Subject = subject;
    }

    public static Wait NextFrame => default;

    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Game seconds. 0 is the next frame.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);

    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Until, subject: condition);

    /// <summary>A routine that could not start counts as done.</summary>
    public static Wait UntilDone(Routine? routine) => new(Kind.Routine, subject: routine);
}
