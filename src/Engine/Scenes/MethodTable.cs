using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Velorn.Engine.Scenes;

/// <summary>The methods of a type that can be called by name, private ones included; looked up once a type.</summary>
internal sealed class MethodTable
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static
        | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, MethodTable> known = [];

    private readonly Dictionary<string, List<Method>> methods = [];

    private MethodTable(Type type)
    {
        for (var level = type; level != null && level != typeof(object); level = level.BaseType)
        {
            foreach (var method in level.GetMethods(Own))
                Add(method);
        }
    }

    public static MethodTable Of(object target) => Of(target.GetType());

    public static MethodTable Of(Type type)
    {
        if (!known.TryGetValue(type, out var found))
            known[type] = found = new MethodTable(type);
        return found;
    }

    public bool Has(string name) => methods.ContainsKey(name);

    /// <summary>The method of that name without parameters, or null.</summary>
    public Method? Find(string name)
    {
        if (!methods.TryGetValue(name, out var overloads))
            return null;
        foreach (var method in overloads)
        {
            if (method.Parameter == null)
                return method;
        }
        return null;
    }

    /// <summary>The method of that name whose parameter takes the argument, or null.</summary>
    public Method? FindFor(string name, object? argument)
    {
        if (!methods.TryGetValue(name, out var overloads))
            return null;
        foreach (var method in overloads)
        {
            if (method.Takes(argument))
                return method;
        }
        return null;
    }

    private void Add(MethodInfo info)
    {
        var parameters = info.GetParameters();
        if (parameters.Length > 1 || info.IsGenericMethodDefinition)
            return;
        if (!methods.TryGetValue(info.Name, out var overloads))
            methods[info.Name] = overloads = [];
        var parameter = parameters.Length == 0 ? null : parameters[0].ParameterType;
        // Derived types come first, so an override hides what it overrides.
        if (!overloads.Exists(method => method.Parameter == parameter))
            overloads.Add(new Method(info, parameter));
    }

    internal sealed class Method(MethodInfo info, Type? parameter)
    {
        private readonly MethodInvoker invoker = MethodInvoker.Create(info);

        public Type? Parameter => parameter;

        public bool Takes(object? argument) => parameter != null
            && (argument == null ? !parameter.IsValueType : parameter.IsInstanceOfType(argument));

        /// <summary>Calls it; a method without parameter gets no argument.</summary>
        public object? Invoke(object target, object? argument = null)
        {
            try
            {
                return parameter == null ? invoker.Invoke(target) : invoker.Invoke(target, argument);
            }
            catch (TargetInvocationException error) when (error.InnerException != null)
            {
                ExceptionDispatchInfo.Throw(error.InnerException);
                throw;
            }
        }
    }
}
