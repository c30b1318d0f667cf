namespace Velorn.Game.Foundation;

/// <summary>
/// Everything that belongs to the player who is playing: his save, and whatever else the game knows of him. Made when he is
/// chosen, and dropped as a whole when he leaves, erases everything, or goes on with another save, so that nothing of him
/// has to be cleared.
/// </summary>
/// <remarks>
/// To keep something here, write a small class for it and ask for <c>Profile.Current.Get&lt;It&gt;()</c>. What ends with
/// his stay in a level belongs into his <see cref="Visit"/>.
/// </remarks>
public sealed class Profile : KeptTogether
{
    private Profile(OrderedDictionary<string, string> save) =>
        (Save, SaveAtStart) = (save, new OrderedDictionary<string, string>(save));

    public static Profile Current { get; private set; } = new([]);

    /// <summary>One stay in a level, deaths included, until it is finished, left or restarted.</summary>
    public KeptTogether Visit { get; private set; } = new();

    /// <summary>The save's keys and values.</summary>
    internal OrderedDictionary<string, string> Save { get; }

    /// <summary>The save as it was when he was chosen. Keys are only removed from it; it is never written.</summary>
    internal OrderedDictionary<string, string> SaveAtStart { get; }

    /// <summary>Somebody begins to play with this save. It may be empty.</summary>
    internal static void Begin(OrderedDictionary<string, string> save) => Current = new Profile(save);

    internal void BeginVisit() => Visit = new();
}

/// <summary>Things that are kept together and dropped together: one of each class, made when it is first asked for.</summary>
public class KeptTogether
{
    private readonly Dictionary<Type, object> things = [];

    public T Get<T>() where T : class, new()
    {
        if (things.TryGetValue(typeof(T), out var thing))
            return (T)thing;
        var made = new T();
        things[typeof(T)] = made;
        return made;
    }
}
