using System.Collections;

namespace KXProtoBuf;

/// <summary>A message in a message. The model writes and reads it.</summary>
/// <param name="key">The model's number for the type, or for the root of its hierarchy.</param>
/// <param name="recursionCheck">The value could lie in itself.</param>
public sealed class SubItemSerializer(Type type, int key, ISerializerProxy proxy, bool recursionCheck)
    : IProtoTypeSerializer, IHasSubSerializers
{
    private TypeSerializer? direct;
    private bool isDirectKnown;

    /// <summary>The type's node, if generated code reads messages of the type. Asked late: types may lie in each other.</summary>
    internal TypeSerializer? Direct => isDirectKnown ? direct : FindDirect();

    public Type ExpectedType => type;
    public bool RequiresOldValue => true;
    public bool ReturnsValue => true;
    public IEnumerable<IProtoSerializer> SubSerializers => [proxy.Serializer];

    public void Write(object value, ProtoWriter writer)
    {
        if (recursionCheck)
            ProtoWriter.WriteObject(value, key, writer);
        else
            ProtoWriter.WriteRecursionSafeObject(value, key, writer);
    }

    public object? Read(object? value, ProtoReader reader) => ProtoReader.ReadObject(value, key, reader);

    public bool IsKXBoxedProducer => proxy.Serializer.IsKXBoxedProducer;

    public void CopyListAndDispose(IList dst, ref KXPooledList src) => proxy.Serializer.CopyListAndDispose(dst, ref src);

    public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) =>
        proxy.Serializer.CopyArrayAndDispose(dst, offset, ref src);

    public void FillArray(Array array, int index, ProtoReader reader, object? oldValue) =>
        proxy.Serializer.FillArray(array, index, reader, Read(oldValue, reader));

    public void AppendList(IList list, ProtoReader reader, object? oldValue) =>
        proxy.Serializer.AppendList(list, reader, Read(oldValue, reader));

    public bool CanCreateInstance() => Root.CanCreateInstance();
    public object CreateInstance(ProtoReader reader) => Root.CreateInstance(reader);
    public bool HasCallbacks(CallbackType callbackType) => MWPBConfig.EnableCallbacks && Root.HasCallbacks(callbackType);

    public void Callback(object value, CallbackType callbackType, SerializationContext context)
    {
        if (MWPBConfig.EnableCallbacks)
            Root.Callback(value, callbackType, context);
    }

    private TypeSerializer? FindDirect()
    {
        // A member of a derived type is read by the root of its hierarchy.
        direct = proxy.Serializer is TypeSerializer { IsDirect: true } found && found.Key == key ? found : null;
        isDirectKnown = true;
        return direct;
    }

    private IProtoTypeSerializer Root => (IProtoTypeSerializer)proxy.Serializer;
}
