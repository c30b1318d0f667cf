using System.Diagnostics.CodeAnalysis;

namespace Velorn.Game.Foundation;

/// <summary>Finds a component that lives for the whole run, or creates it from its template on first use.</summary>
internal static class KeptObject
{
    public static T FindOrCreate<T>([NotNull] ref T? cached, string template, Action<T>? onCreated = null) where T : Component
    {
        if (cached.Exists())
            return cached;
        var found = World.Current.All<T>();
        if (found.Count > 1)
            Log.Error("[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                + "Reopenning the scene might fix it.");
        if (found.Count > 0)
            return cached = found[0];
        var made = World.Current.Templates.Create(template);
        cached = made.Get<T>() ?? throw new InvalidOperationException($"Template {template} has no {typeof(T).Name}");
        made.Name = "(singleton) " + typeof(T).Name;
        made.KeepAcrossLoads();
        onCreated?.Invoke(cached);
        return cached;
    }
}
