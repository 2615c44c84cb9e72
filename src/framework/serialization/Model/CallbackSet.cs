/*
 * Holds at most one method of a type for each kind of callback. ReadMarks finds and checks the
 * methods; after that Invoke runs the one for a given kind, or does nothing if there is none. The
 * table of marks and the array of methods share one index, the number of the CallbackType.
 */
using System.Reflection;
using System.Runtime.Serialization;

namespace KXProtoBuf;

/// <summary>The methods of a type that hear when its objects are written and read.</summary>
public sealed class CallbackSet(MetaType metaType)
{
    /// <summary>
    /// A row's position is cast to CallbackType, so the rows have to keep the order of that enum.
    /// </summary>
    private static readonly (Type Ours, Type Platforms)[] marks =
    [
        (typeof(ProtoBeforeSerializationAttribute), typeof(OnSerializingAttribute)),
        (typeof(ProtoAfterSerializationAttribute), typeof(OnSerializedAttribute)),
        (typeof(ProtoBeforeDeserializationAttribute), typeof(OnDeserializingAttribute)),
        (typeof(ProtoAfterDeserializationAttribute), typeof(OnDeserializedAttribute)),
    ];

    private readonly MethodInfo?[] methods = new MethodInfo?[marks.Length];

    public bool IsEmpty => Array.TrueForAll(methods, static one => one is null);

    public MethodInfo? this[CallbackType callbackType] => callbackType is >= 0 and <= CallbackType.AfterDeserialize
        ? methods[(int)callbackType]
        : throw new ArgumentException($"Callback type not supported: {callbackType}", nameof(callbackType));

    /// <summary>Looks for marked methods. The type's bases do so for themselves.</summary>
    internal void ReadMarks()
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var method in metaType.Type.GetMethods(own))
            for (var i = 0; i < marks.Length; i++)
            {
                // Either mark is enough, and a method with both counts once. One method may also
                // serve several kinds, since each row is tested.
                if (!method.IsDefined(marks[i].Ours) && !method.IsDefined(marks[i].Platforms))
                    continue;
                // Reflection promises no order of methods, so choosing one of two would be
                // arbitrary.
                if (methods[i] is not null)
                    throw new ProtoException($"Duplicate {(CallbackType)i} callbacks on {metaType.Type}");
                methods[i] = Checked(method);
            }
    }

    /// <summary>
    /// A parameter of type Type receives ConstructType where that is set, and otherwise the
    /// declared type.
    /// </summary>
    internal void Invoke(CallbackType callbackType, object value, SerializationContext context)
    {
        if (methods[(int)callbackType] is { } method)
            Invoke(method, value, metaType.ConstructType ?? metaType.Type, context);
    }

    /// <summary>Gives each parameter what its type asks for.</summary>
    internal static object? Invoke(MethodInfo method, object? target, Type type, SerializationContext context)
    {
        // The last branch takes any other parameter for a StreamingContext, so methods have to
        // pass Checked first.
        var arguments = Array.ConvertAll(method.GetParameters(), one =>
            one.ParameterType == typeof(SerializationContext) ? context
            : one.ParameterType == typeof(Type) ? type
            : (object)(StreamingContext)context);
        // The flag lets an exception from the callback reach the caller as it is, not inside a
        // TargetInvocationException.
        return method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    /// <summary>
    /// Number and order of parameters are free; a method without any passes too, as TrueForAll is
    /// true for an empty array.
    /// </summary>
    internal static MethodInfo Checked(MethodInfo method) =>
        Array.TrueForAll(method.GetParameters(), static one =>
            one.ParameterType == typeof(SerializationContext)
            || one.ParameterType == typeof(Type)
            || one.ParameterType == typeof(StreamingContext))
            ? method
            : throw new NotSupportedException($"Invalid callback signature in {method.DeclaringType}.{method.Name}");
}
