/*
 * Hands out one component per type T. GetInstance returns the registered one, else adopts the
 * first in the world and destroys the rest, else creates it from the template. It can return null,
 * so callers must check.
 */
namespace Velorn.Game.Foundation;

/// <summary>
/// A component that exists once: found in the scene, or created from the template named by its
/// <see cref="TemplateAttribute"/>.
/// </summary>
public abstract class Singleton<T> : Component where T : Component, new()
{
    private const string TemplateFolder = "Templates/Singletons";

    /// <summary>
    /// Static fields of a generic class exist separately for each T.
    /// </summary>
    private static T? _instance;
    private static bool _instantiated;

    public static T? Instance
    {
        get => _instance;
        set
        {
            _instance = value;
            _instantiated = value != null;
        }
    }

    public static T? GetInstance()
    {
        if (_instantiated)
            return Instance;
        if (World.Current.All<T>() is [var first, .. var others])
        {
            foreach (var other in others)
                other.Object.DestroyNow();
            return Instance = first;
        }
        return Make();
    }

    /// <summary>Destroys a second instance; keeps the first across scenes.</summary>
    public void CallSingletonAwake()
    {
        // A first instance is kept but not registered here; GetInstance does that when first
        // asked.
        if (_instantiated)
            Object.DestroyNow();
        else
            Object.KeepAcrossLoads();
    }

    protected override void OnCreate() => CallSingletonAwake();

    /// <summary>
    /// Only the flag is cleared, which makes the next GetInstance search again.
    /// </summary>
    protected override void OnDestroy() => _instantiated = false;

    private static T? Make()
    {
        var name = ((TemplateAttribute?)Attribute.GetCustomAttribute(typeof(T), typeof(TemplateAttribute)))?.Name;
        if (string.IsNullOrEmpty(name) || !World.Current.Templates.Has(TemplateFolder + name))
            return null;
        var made = World.Current.Templates.Create(TemplateFolder + name);
        made.Name = name;
        // Registered only once the component exists, since CallSingletonAwake destroys its object
        // when an instance is already registered.
        Instance = made.Get<T>() ?? made.Add<T>();
        made.KeepAcrossLoads();
        return Instance;
    }
}
