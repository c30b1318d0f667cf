using System.Reflection;

namespace Velorn.Engine.Scenes;

/// <summary>Which frame hooks a component's type has, looked up once a type.</summary>
internal sealed class ComponentType
{
    private static readonly Dictionary<Type, ComponentType> known = [];

    public readonly bool[] HasPhase = new bool[PhaseLists.PhaseCount];

    private ComponentType(Type type)
    {
        HasPhase[(int)Phase.FixedStep] = Overrides(type, nameof(Component.OnFixedStep));
        HasPhase[(int)Phase.Frame] = Overrides(type, nameof(Component.OnFrame));
        HasPhase[(int)Phase.Animate] = Overrides(type, nameof(Component.OnAnimate));
        HasPhase[(int)Phase.LateFrame] = Overrides(type, nameof(Component.OnLateFrame));
        HasPhase[(int)Phase.Draw] = Overrides(type, nameof(Component.OnDraw), typeof(ImmediateDrawing));
    }

    public static ComponentType Of(Component component)
    {
        var type = component.GetType();
        if (!known.TryGetValue(type, out var found))
            known[type] = found = new ComponentType(type);
        return found;
    }

    private static bool Overrides(Type type, string hook, params Type[] parameters) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, parameters)!
            .DeclaringType != typeof(Component);
}
