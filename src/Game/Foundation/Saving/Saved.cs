namespace Velorn.Game.Foundation;

/// <summary>One typed value in the save, with its key and default. It keeps nothing itself: whoever plays, it answers from his save.</summary>
public sealed class Saved<T>(string key, T defaultValue, Func<string, T> read, Func<T, string> write)
{
    /// <summary>What was read last, as some values are asked for in every frame.</summary>
    private (string Text, T Value)? last;

    public string Key => key;

    public T Default => defaultValue;

    public T Value
    {
        get => ValueOr(defaultValue);
        set
        {
            var before = Value;
            VelornSave.SaveKey(key, write(value), true);
            if (!EqualityComparer<T>.Default.Equals(before, Value))
                Changed?.Invoke();
        }
    }

    /// <summary>Raised when it gets another value, but not when another player takes over: then everything begins anew.</summary>
    public event Action? Changed;

    /// <summary>The key is in the save, even if its value is the default.</summary>
    public bool IsSet => VelornSave.HasKey(key);

    /// <summary>For a default that is computed.</summary>
    public T ValueOr(T other)
    {
        if (!VelornSave.TryGet(key, out var text))
            return other;
        if (last is not { } known || !ReferenceEquals(known.Text, text))
            last = known = (text, read(text));
        return known.Value;
    }

    /// <summary>Writes the default into the save if there is no value yet.</summary>
    public void SaveDefault()
    {
        if (!IsSet)
            Value = defaultValue;
    }

    public void Forget() => VelornSave.DeleteKey(key);
}

/// <summary>A point, or three angles, under three keys.</summary>
public sealed class SavedPoint(string key)
{
    public Vector3 Value
    {
        get => ValueOr(default);
        set => VelornSave.SaveKey(key, value, true);
    }

    public Vector3 ValueOr(Vector3 other) => VelornSave.GetVector3(key, other, true);
}

/// <summary>Factories for the kinds of values. Numbers are clamped to their range.</summary>
public static class Saved
{
    public static Saved<bool> Switch(string key, bool defaultValue = false) => new(key, defaultValue, ValueText.ToBool, ValueText.Of);

    /// <summary>Stored as "Yes" or "No", as the oldest keys are. Anything else counts as the default.</summary>
    public static Saved<bool> YesNo(string key, bool defaultValue = false) =>
        new(key, defaultValue, text => defaultValue ? text != "No" : text == "Yes", value => value ? "Yes" : "No");

    public static Saved<int> Count(string key, int defaultValue = 0) => new(key, defaultValue, ValueText.ToInt, ValueText.Of);

    /// <summary>One of several steps, counted from 0.</summary>
    public static Saved<int> Step(string key, int defaultValue, int count) =>
        new(key, defaultValue, text => Math.Clamp(ValueText.ToInt(text), 0, count - 1), ValueText.Of);

    public static Saved<float> Number(string key, float defaultValue = 0, float from = float.MinValue, float to = float.MaxValue) =>
        new(key, defaultValue, text => Math.Clamp(ValueText.ToFloat(text), from, to), value => ValueText.Of(Math.Clamp(value, from, to)));

    public static Saved<string> Text(string key, string defaultValue = "") => new(key, defaultValue, text => text, value => value);

    /// <summary>Adds one and returns the new number.</summary>
    public static int CountUp(this Saved<int> count) => count.Value += 1;

    /// <summary>Switches it on. Returns false when it was on already.</summary>
    public static bool TurnOn(this Saved<bool> saved)
    {
        if (saved.Value)
            return false;
        return saved.Value = true;
    }
}
