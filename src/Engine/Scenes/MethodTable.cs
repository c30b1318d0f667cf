using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Velorn.Engine.Scenes;

/// <summary>The methods of a type that can be called by name, private ones included; looked up once a type.</summary>
internal sealed class MethodTable
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static
        | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, MethodTable> known = [];

    private static readonly List<Method> none = [];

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

    /// <summary>The method of that name that can be called without arguments, or null.</summary>
    public Method? Find(string name)
    {
        Method? found = null;
        foreach (var method in Named(name))
        {
            if (method.Needed == 0 && (found == null || method.Count < found.Count))
                found = method;
        }
        return found;
    }

    /// <summary>
    /// The method of that name that suits a call with just this argument, or null. One without parameters does
    /// if need be: it gets no argument.
    /// </summary>
    public Method? FindFor(string name, object? argument)
    {
        Method? found = null;
        var best = Fit.None;
        foreach (var method in Named(name))
        {
            var fit = method.Needed <= 1 ? method.FitFor(argument) : Fit.None;
            if (fit > best || (fit == best && fit != Fit.None && method.Count < found!.Count))
                (found, best) = (method, fit);
        }
        return found;
    }

    private List<Method> Named(string name) => methods.GetValueOrDefault(name, none);

    private void Add(MethodInfo info)
    {
        if (info.IsGenericMethodDefinition)
            return;
        if (!methods.TryGetValue(info.Name, out var overloads))
            methods[info.Name] = overloads = [];
        // Derived types come first, so an override hides what it overrides.
        var method = new Method(info);
        if (!overloads.Exists(method.HasParametersOf))
            overloads.Add(method);
    }

    /// <summary>How well an argument suits a parameter.</summary>
    internal enum Fit { None, Dropped, Widened, Exact }

    internal sealed class Method(MethodInfo info)
    {
        private readonly MethodInvoker invoker = MethodInvoker.Create(info);
        private readonly Type[] types = Array.ConvertAll(info.GetParameters(), parameter => parameter.ParameterType);
        private readonly object?[] defaults = Array.ConvertAll(info.GetParameters(), DefaultOf);

        /// <summary>How many parameters it has.</summary>
        public int Count => types.Length;

        /// <summary>How many of them have no default.</summary>
        public int Needed { get; } = info.GetParameters().Count(parameter => !parameter.HasDefaultValue);

        public bool HasParametersOf(Method other) => types.AsSpan().SequenceEqual(other.types);

        public Fit FitFor(object? argument)
        {
            if (Count == 0)
                return Fit.Dropped;
            if (argument == null)
                return types[0].IsValueType && Nullable.GetUnderlyingType(types[0]) == null ? Fit.None : Fit.Exact;
            if (types[0].IsInstanceOfType(argument))
                return Fit.Exact;
            return argument is int && (types[0] == typeof(float) || types[0] == typeof(double)) ? Fit.Widened : Fit.None;
        }

        /// <summary>Calls it with an argument, or with none: <see cref="Type.Missing"/>.</summary>
        public object? Invoke(object target, object? argument)
        {
            var arguments = defaults;
            if (Count > 0 && argument != Type.Missing)
            {
                arguments = (object?[])defaults.Clone();
                arguments[0] = FitFor(argument) == Fit.Widened ? Convert.ChangeType(argument, types[0]) : argument;
            }
            try
            {
                return invoker.Invoke(target, arguments.AsSpan());
            }
            catch (TargetInvocationException error) when (error.InnerException != null)
            {
                ExceptionDispatchInfo.Throw(error.InnerException);
                throw;
            }
        }

        private static object? DefaultOf(ParameterInfo parameter)
        {
            var type = parameter.ParameterType;
            if (!parameter.HasDefaultValue)
                return null;
            // "= default" of a struct and a number for an enum are not stored as what they stand for.
            return parameter.DefaultValue switch
            {
                null when type.IsValueType => Activator.CreateInstance(type),
                { } value when type.IsEnum => Enum.ToObject(type, value),
                var value => value,
            };
        }
    }
}
