using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Velorn.Game.Tests;

/// <summary>
/// The game keeps much in statics, as a program that runs once may. Tests share a process, so each of them gets
/// the statics back as they were when the process began.
/// </summary>
internal static class InitialStatics
{
    private const BindingFlags Statics =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly List<Action> restorers = [];

    [ModuleInitializer]
    internal static void Remember()
    {
        foreach (var type in typeof(Utils).Assembly.GetTypes())
        {
            if (type.ContainsGenericParameters || type.IsDefined(typeof(CompilerGeneratedAttribute)))
                continue;
            foreach (var field in type.GetFields(Statics))
            {
                if (!field.IsLiteral)
                    Remember(field);
            }
        }
    }

    public static void Restore()
    {
        foreach (var restore in restorers)
            restore();
    }

    private static void Remember(FieldInfo field)
    {
        var initial = field.GetValue(null);
        if (!field.IsInitOnly)
            restorers.Add(() => field.SetValue(null, initial));
        if (initial is IDictionary table)
        {
            var pairs = new List<DictionaryEntry>();
            foreach (DictionaryEntry pair in table)
                pairs.Add(pair);
            restorers.Add(() =>
            {
                table.Clear();
                foreach (var pair in pairs)
                    table.Add(pair.Key, pair.Value);
            });
        }
        else if (initial is ISet<string> names)
        {
            string[] some = [.. names];
            restorers.Add(() =>
            {
                names.Clear();
                names.UnionWith(some);
            });
        }
        else if (initial is IList { IsFixedSize: false } list)
        {
            var items = list.Cast<object?>().ToArray();
            restorers.Add(() =>
            {
                list.Clear();
                foreach (var item in items)
                    list.Add(item);
            });
        }
    }
}
