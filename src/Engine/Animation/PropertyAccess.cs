/*
 * Animates properties by name through one numeric form, Vector4. Of uses reflection the first time
 * an owner type and name are asked for, closes Make over the owner and value types, and caches the
 * result. From then on Read and Write run through typed delegates and the pair of conversions that
 * Typed picked when it was built. Smaller types fill the first components; the rest are zero and
 * ignored on the way back.
 */
using System.Reflection;

namespace Velorn.Engine.Animation;

/// <summary>Reads and writes one property of a component type as four numbers, without boxing.</summary>
internal abstract class PropertyAccess(Type owner)
{
    private static readonly Dictionary<(Type, string), PropertyAccess> known = [];

    public Type Owner => owner;

    public abstract Vector4 Read(object holder);

    public abstract void Write(object holder, Vector4 value);

    public static PropertyAccess Of(Type owner, string name)
    {
        if (known.TryGetValue((owner, name), out var found))
            return found;
        // Finds public properties, inherited ones too. Failures are not cached, so a bad name
        // throws on each call.
        var property = owner.GetProperty(name);
        if (property is not { CanRead: true, CanWrite: true })
            throw new ArgumentException($"{owner.Name} has no property {name} that can be animated");
        var make = typeof(PropertyAccess).GetMethod(nameof(Make), BindingFlags.Static | BindingFlags.NonPublic)!;
        // A value type without a conversion throws while Typed is being built, so the error
        // arrives inside a TargetInvocationException.
        found = (PropertyAccess)make.MakeGenericMethod(owner, property.PropertyType).Invoke(null, [property])!;
        return known[(owner, name)] = found;
    }

    private static PropertyAccess Make<TOwner, TValue>(PropertyInfo property) where TOwner : class =>
        new Typed<TOwner, TValue>(property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>(),
            property.SetMethod!.CreateDelegate<Action<TOwner, TValue>>());

    private sealed class Typed<TOwner, TValue>(Func<TOwner, TValue> get, Action<TOwner, TValue> set)
        : PropertyAccess(typeof(TOwner)) where TOwner : class
    {
        /// <summary>
        /// The cast holds because Conversion compares TValue exactly; a new branch must return
        /// lambdas of precisely these two delegate types.
        /// </summary>
        private readonly Func<TValue, Vector4> toNumbers = (Func<TValue, Vector4>)Conversion().To;
        private readonly Func<Vector4, TValue> fromNumbers = (Func<Vector4, TValue>)Conversion().From;

        public override Vector4 Read(object holder) => toNumbers(get((TOwner)holder));

        public override void Write(object holder, Vector4 value) => set((TOwner)holder, fromNumbers(value));

        private static (Delegate To, Delegate From) Conversion()
        {
            if (typeof(TValue) == typeof(float))
                return ((float value) => new Vector4(value, 0, 0, 0), (Vector4 value) => value.X);
            // Rounds to the nearest whole number, halves to the even one: 2.5 gives 2, 3.5 gives
            // 4.
            if (typeof(TValue) == typeof(int))
                return ((int value) => new Vector4(value, 0, 0, 0), (Vector4 value) => (int)MathF.Round(value.X));
            if (typeof(TValue) == typeof(bool))
                return ((bool value) => new Vector4(value ? 1 : 0, 0, 0, 0), (Vector4 value) => value.X > 0.5f);
            if (typeof(TValue) == typeof(Vector2))
                return ((Vector2 value) => new Vector4(value, 0, 0), (Vector4 value) => value.AsVector2());
            if (typeof(TValue) == typeof(Vector3))
                return ((Vector3 value) => new Vector4(value, 0), (Vector4 value) => value.AsVector3());
            if (typeof(TValue) == typeof(Colour))
                return ((Colour value) => (Vector4)value, (Vector4 value) => new Colour(value));
            throw new ArgumentException($"Values of type {typeof(TValue).Name} cannot be animated");
        }
    }
}
