namespace KXProtoBuf;

/// <summary>A value that stands alone: it is the field <see cref="Serializer.ListItemTag"/> of a message.</summary>
internal sealed class RootValueSerializer(RuntimeTypeModel model, Type type) : IProtoSerializer
{
    private readonly IProtoSerializer tail = new ValueMember(model, Serializer.ListItemTag, type).BuildValueSerializer();

    public Type ExpectedType => type;
    public bool RequiresOldValue => true;
    public bool ReturnsValue => true;

    public void Write(object value, ProtoWriter writer) => tail.Write(value, writer);

    public object? Read(object? value, ProtoReader reader)
    {
        reader.ContainerKXBoxConsumerStack.Push(false);
        while (reader.ReadFieldHeader() is var field and > 0)
            if (field == Serializer.ListItemTag)
                value = tail.Read(tail.RequiresOldValue ? value : null, reader) ?? value;
            else
                reader.SkipField();
        reader.ContainerKXBoxConsumerStack.Pop();
        return value ?? CollectionTypes.CreateEmpty(type);
    }
}
