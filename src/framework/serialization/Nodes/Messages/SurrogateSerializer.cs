using System.Reflection;

namespace KXProtoBuf;

public static class SurrogateSerializer
{
    /// <param name="forType">The type of the objects.</param>
    /// <param name="declaredType">The type that travels in their place.</param>
    /// <param name="rootTail">Writes and reads that one.</param>
    public static IProtoTypeSerializer Create(Type forType, Type declaredType, IProtoSerializer rootTail) =>
        (IProtoTypeSerializer)Activator.CreateInstance(
            typeof(SurrogateSerializer<,>).MakeGenericType(forType, declaredType),
            rootTail, GetConversion(forType, declaredType, true), GetConversion(forType, declaredType, false))!;

    private static MethodInfo GetConversion(Type forType, Type declaredType, bool toTail)
    {
        var (from, to) = toTail ? (forType, declaredType) : (declaredType, forType);
        return Find(declaredType) ?? Find(forType) ?? throw new InvalidOperationException(
            $"No suitable conversion operator found for surrogate: {forType} / {declaredType}");

        MethodInfo? Find(Type type)
        {
            var fitting = type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
                .Where(one => one.ReturnType == to && one.GetParameters() is [var only] && only.ParameterType == from).ToArray();
            return Array.Find(fitting, static one => one.IsDefined(typeof(ProtoConverterAttribute)))
                ?? Array.Find(fitting, static one => one.Name is "op_Implicit" or "op_Explicit");
        }
    }
}

/// <summary>An object is converted before it is written, and made from what was read.</summary>
internal sealed class SurrogateSerializer<T, TDeclared> : IProtoTypeSerializer
{
    private readonly IProtoSerializer rootTail;
    private readonly Func<T, TDeclared> toTail;
    private readonly Func<TDeclared, T> fromTail;

    public SurrogateSerializer(IProtoSerializer rootTail, System.Reflection.MethodInfo toTail, System.Reflection.MethodInfo fromTail)
    {
        this.rootTail = rootTail;
        this.toTail = toTail.CreateDelegate<Func<T, TDeclared>>();
        this.fromTail = fromTail.CreateDelegate<Func<TDeclared, T>>();
    }

    public Type ExpectedType => typeof(T);
    public bool RequiresOldValue => true;
    public bool ReturnsValue => false;

    public void Write(object value, ProtoWriter writer) => rootTail.Write(toTail((T)value)!, writer);

    /// <summary>What is there already is converted, too, so that reading adds to it.</summary>
    public object? Read(object? value, ProtoReader reader)
    {
        reader.ContainerKXBoxConsumerStack.Push(false);
        var read = rootTail.Read(value is null ? null : toTail((T)value), reader);
        reader.ContainerKXBoxConsumerStack.Pop();
        return fromTail((TDeclared)read!);
    }

    public bool HasCallbacks(CallbackType callbackType) => false;
    public void Callback(object value, CallbackType callbackType, SerializationContext context) { }
    public bool CanCreateInstance() => false;
    public object CreateInstance(ProtoReader reader) => throw new NotSupportedException();
}
