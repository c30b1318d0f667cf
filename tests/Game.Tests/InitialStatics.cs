using System.Reflection;
using System.Runtime.CompilerServices;

namespace Velorn.Game.Tests;

/// <summary>
/// What belongs to a player goes with his profile. What belongs to the computer and to the running program is in statics:
/// tests share a process, so each of them gets these back as they were when it began.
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
                if (field is { IsLiteral: false, IsInitOnly: false })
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
        restorers.Add(() => field.SetValue(null, initial));
    }
}
