using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Velorn.Engine.Scenes;

/// <summary>
/// Copies a live object with its children and the state of its components. Each copied component owns its data;
/// only assets are shared. References inside the copied tree point into the copy; hooks of the copy run as for
/// any new object.
/// </summary>
internal sealed class Copying
{
    private const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, FieldInfo[]> fieldsOf = [];
    private static readonly Dictionary<Type, bool> plain = [];
    private static readonly Dictionary<Type, bool> shared = [];

    private readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

    public static SceneObject Copy(SceneObject source, SceneObject? parent, string name) =>
        source.World.Build(() =>
        {
            var copying = new Copying();
            var copy = copying.CopyTree(source, parent, name);
            copying.CopyState();
            if (parent == null)
            {
                copy.LocalScale = source.WorldScale;
                copy.SetPose(source.Position, source.Rotation);
            }
            return copy;
        });

    private SceneObject CopyTree(SceneObject source, SceneObject? parent, string name)
    {
        var copy = new SceneObject(source.World, name, parent, source.Active)
        {
            Tag = source.Tag,
            Layer = source.Layer,
            LocalPosition = source.LocalPosition,
            LocalRotation = source.LocalRotation,
            LocalScale = source.LocalScale,
        };
        copies[source] = copy;
        foreach (var component in source.Components)
        {
            var twin = (Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!;
            copies[component] = twin;
            copy.Attach(twin);
            twin.Enabled = component.Enabled;
        }
        foreach (var child in source.Children)
            CopyTree(child, copy, child.Name);
        return copy;
    }

    private void CopyState()
    {
        foreach (var (source, copy) in copies.Where(pair => pair.Key is Component).ToArray())
            CopyFields(source, copy);
    }

    private void CopyFields(object source, object copy)
    {
        foreach (var field in FieldsOf(source.GetType()))
            field.SetValue(copy, CopyValue(field.GetValue(source)));
    }

    private object? CopyValue(object? value)
    {
        // A routine belongs to the object that started it.
        if (value is null or Routine)
            return null;
        if (copies.TryGetValue(value, out var copy))
            return copy;
        var type = value.GetType();
        if (value is Component or SceneObject or Delegate || IsPlain(type))
            return value;
        if (value is Array array)
            return CopyArray(array);
        if (type.IsGenericType && value is IEnumerable && type.Namespace == "System.Collections.Generic")
            return CopyCollection(value, type);
        return IsShared(type) ? value : CopyData(value, type);
    }

    private object CopyData(object value, Type type)
    {
        // Fields that are not copied get their initial value, if the type can be created without arguments.
        var data = type.IsValueType || type.GetConstructor(Own, Type.EmptyTypes) != null
            ? Activator.CreateInstance(type, nonPublic: true)!
            : RuntimeHelpers.GetUninitializedObject(type);
        if (!type.IsValueType)
            copies[value] = data;
        CopyFields(value, data);
        return data;
    }

    private Array CopyArray(Array array)
    {
        var items = (Array)array.Clone();
        copies[array] = items;
        if (IsPlain(array.GetType().GetElementType()!))
            return items;
        var at = new int[array.Rank];
        for (var i = 0; i < array.Length; i++)
        {
            var rest = i;
            for (var axis = array.Rank - 1; axis >= 0; axis--)
                (rest, at[axis]) = Math.DivRem(rest, array.GetLength(axis));
            items.SetValue(CopyValue(array.GetValue(at)), at);
        }
        return items;
    }

    private object CopyCollection(object value, Type type)
    {
        var comparer = type.GetProperty("Comparer")?.GetValue(value);
        if (value is IDictionary pairs)
        {
            var made = (IDictionary)Activator.CreateInstance(type, comparer)!;
            copies[value] = made;
            foreach (DictionaryEntry pair in pairs)
                made.Add(CopyValue(pair.Key)!, CopyValue(pair.Value));
            return made;
        }
        var kind = type.GetGenericArguments()[0];
        if (value is IList list)
        {
            var made = (IList)Activator.CreateInstance(type)!;
            copies[value] = made;
            // Run-time listeners belong to the original.
            if (kind.IsAssignableTo(typeof(Delegate)))
                return made;
            foreach (var item in list)
                made.Add(CopyValue(item));
            return made;
        }
        var items = ((IEnumerable)value).Cast<object?>().Select(CopyValue).ToArray();
        if (type.GetGenericTypeDefinition() == typeof(Stack<>))
            Array.Reverse(items);
        var typed = Array.CreateInstance(kind, items.Length);
        items.CopyTo(typed, 0);
        return copies[value] = comparer == null
            ? Activator.CreateInstance(type, typed)!
            : Activator.CreateInstance(type, typed, comparer)!;
    }

    /// <summary>Whether it contains no references that a copy must own.</summary>
    private static bool IsPlain(Type type)
    {
        if (!plain.TryGetValue(type, out var isPlain))
        {
            plain[type] = isPlain = type.IsPrimitive || type.IsEnum || type == typeof(string)
                || (type.IsValueType && FieldsOf(type).All(field => IsPlain(field.FieldType)));
        }
        return isPlain;
    }

    /// <summary>Assets, the world and its systems, and types of libraries are shared by copies.</summary>
    private static bool IsShared(Type type)
    {
        if (!shared.TryGetValue(type, out var isShared))
        {
            var engine = typeof(Component).Assembly;
            var isOurs = type.Assembly == engine
                || type.Assembly.GetReferencedAssemblies().Any(used => used.Name == engine.GetName().Name);
            shared[type] = isShared = type.IsClass
                && (!isOurs || type.IsDefined(typeof(SharedAttribute), inherit: true) || type == typeof(World)
                    || typeof(World).GetProperties().Any(offer => offer.PropertyType.IsAssignableFrom(type)));
        }
        return isShared;
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (fieldsOf.TryGetValue(type, out var known))
            return known;
        var fields = new List<FieldInfo>();
        for (var level = type; level != null && level != typeof(object); level = level.BaseType)
        {
            fields.AddRange(level.GetFields(Own).Where(field =>
                !field.IsDefined(typeof(NotCopiedAttribute)) && !field.FieldType.IsAssignableTo(typeof(Delegate))));
        }
        return fieldsOf[type] = [.. fields];
    }
}
