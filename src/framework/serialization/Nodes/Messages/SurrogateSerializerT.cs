namespace KXProtoBuf;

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
