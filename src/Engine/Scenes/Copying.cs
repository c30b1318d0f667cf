using System.Collections;
using System.Reflection;

namespace Velorn.Engine.Scenes;

/// <summary>
/// Copies a live object with its children and the state of its components. References inside the copied tree
/// point into the copy; hooks of the copy run as for any new object.
/// </summary>
internal sealed class Copying
{
    private const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, FieldInfo[]> fieldsOf = [];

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
        // A routine runs for the one who started it: a copy could only stop what is not its own.
        if (value is null or Routine)
            return null;
        if (copies.TryGetValue(value, out var copy))
            return copy;
        var type = value.GetType();
        if (type.IsPrimitive || type.IsEnum || value is string or Component or SceneObject)
            return value;
        if (value is Array array)
        {
            var items = (Array)array.Clone();
            if (array.Rank == 1 && !array.GetType().GetElementType()!.IsPrimitive)
            {
                for (var i = 0; i < items.Length; i++)
                    items.SetValue(CopyValue(items.GetValue(i)), i);
            }
            return items;
        }
        if (type.IsGenericType && value is IEnumerable && type.Namespace == "System.Collections.Generic")
            return CopyCollection(value, type);
        if (!type.IsDefined(typeof(OwnedDataAttribute), inherit: false)
            && !(type.IsValueType && FieldsOf(type).Any(field => !field.FieldType.IsPrimitive)))
            return value;
        var data = type.IsValueType
            ? Activator.CreateInstance(type)!
            : System.Runtime.CompilerServices.RuntimeHelpers.GetUninitializedObject(type);
        if (!type.IsValueType)
            copies[value] = data;
        CopyFields(value, data);
        return data;
    }

    private object CopyCollection(object value, Type type)
    {
        if (value is IDictionary pairs)
        {
            var made = (IDictionary)Activator.CreateInstance(type)!;
            foreach (DictionaryEntry pair in pairs)
                made.Add(CopyValue(pair.Key)!, CopyValue(pair.Value));
            return made;
        }
        // Run-time listeners belong to the original.
        var isListenerList = type.GetGenericArguments()[0].IsAssignableTo(typeof(Delegate));
        var items = isListenerList ? [] : ((IEnumerable)value).Cast<object?>().Select(CopyValue).ToArray();
        if (type.GetGenericTypeDefinition() == typeof(Stack<>))
            Array.Reverse(items);
        var typed = Array.CreateInstance(type.GetGenericArguments()[0], items.Length);
        items.CopyTo(typed, 0);
        return Activator.CreateInstance(type, typed)!;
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
