namespace Velorn.Game.Foundation;

/// <summary>One typed value in the save, with its key and default.</summary>
public sealed class Saved<T>(string key, T untouched, Func<string, T> read, Func<T, string> write)
{
    public string Key => key;

    public T Untouched => untouched;

    public T Value
    {
        get => ValueOr(untouched);
        set => VelornSave.SaveKey(key, write(value), true);
    }

    /// <summary>The key is in the save, even if its value is the default.</summary>
    public bool IsSet => VelornSave.HasKey(key);

    /// <summary>For a default that is computed.</summary>
    public T ValueOr(T other) => IsSet ? read(VelornSave.GetString(key, "", true)) : other;

    /// <summary>Writes the default into the save if there is no value yet.</summary>
    public void Keep()
    {
        if (!IsSet)
            Value = untouched;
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
    public static Saved<bool> Switch(string key, bool untouched = false) => new(key, untouched, ValueText.ToBool, ValueText.Of);

    /// <summary>Stored as "Yes" or "No", as the oldest keys are. Anything else counts as the default.</summary>
    public static Saved<bool> YesNo(string key, bool untouched = false) =>
        new(key, untouched, text => untouched ? text != "No" : text == "Yes", value => value ? "Yes" : "No");

    public static Saved<int> Count(string key, int untouched = 0) => new(key, untouched, ValueText.ToInt, ValueText.Of);

    /// <summary>One of several steps, counted from 0.</summary>
    public static Saved<int> Step(string key, int untouched, int count) =>
        new(key, untouched, text => Math.Clamp(ValueText.ToInt(text), 0, count - 1), ValueText.Of);

    public static Saved<float> Number(string key, float untouched = 0, float from = float.MinValue, float to = float.MaxValue) =>
        new(key, untouched, text => Math.Clamp(ValueText.ToFloat(text), from, to), value => ValueText.Of(Math.Clamp(value, from, to)));

    public static Saved<string> Text(string key, string untouched = "") => new(key, untouched, text => text, value => value);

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
