using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A number somewhere in the properties of an object, found by name and written without further look-ups.</summary>
internal abstract class AnimatedNumber
{
    internal abstract void Set(float value);
    internal abstract bool IsGone { get; }

    /// <param name="member">See <see cref="ClipCurve.Member"/>.</param>
    internal static AnimatedNumber Bind(SceneObject root, string path, string member)
    {
        var thing = path.Length == 0 ? root : root.Find(path)
            ?? throw new InvalidDataException($"{root.Path} has no \"{path}\"");
        var names = member.Split('.');
        object owner = names[0] switch
        {
            nameof(SceneObject) => thing,
            nameof(Transform) or nameof(RectTransform) => thing.Transform,
            var name => thing.Components.FirstOrDefault(component => IsCalled(component.GetType(), name))
                ?? throw new InvalidDataException($"{thing.Path} has no {name}"),
        };
        if (names.Length is < 2 or > 3 || owner.GetType().GetProperty(names[1]) is not { GetMethod.IsPublic: true, SetMethod.IsPublic: true } property)
            throw new InvalidDataException($"{member} is no property that a clip can change");

        var type = property.PropertyType;
        var part = names.Length < 3 ? 0 : Array.FindIndex(type.GetFields(BindingFlags.Public | BindingFlags.Instance), field => field.Name == names[2]);
        var fits = names.Length < 3 ? type == typeof(float) || type == typeof(bool)
            : part >= 0 && (type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Quaternion) || type == typeof(Color) || type == typeof(Rect));
        if (!fits)
            throw new InvalidDataException($"{member} is no number");
        return (AnimatedNumber)Activator.CreateInstance(
            typeof(Number<,>).MakeGenericType(property.DeclaringType!, type), owner, thing, property, part)!;
    }

    private static bool IsCalled(Type type, string name)
    {
        for (var at = type; at is not null; at = at.BaseType)
        {
            if (at.Name == name)
                return true;
        }
        return false;
    }

    /// <typeparam name="TValue">float, bool, or a structure of floats only.</typeparam>
    private sealed class Number<TOwner, TValue>(TOwner owner, SceneObject thing, PropertyInfo property, int part) : AnimatedNumber
        where TOwner : class where TValue : struct
    {
        private readonly Func<TOwner, TValue> get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue> set = property.SetMethod!.CreateDelegate<Action<TOwner, TValue>>();

        internal override bool IsGone => thing.Destroyed || owner is EngineObject { Destroyed: true };

        internal override void Set(float value)
        {
            var whole = get(owner);
            if (typeof(TValue) == typeof(bool))
                Unsafe.As<TValue, bool>(ref whole) = value >= 0.5f;
            else
                Unsafe.Add(ref Unsafe.As<TValue, float>(ref whole), part) = value;
            set(owner, whole);
        }
    }
}
