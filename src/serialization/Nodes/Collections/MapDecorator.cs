namespace KXProtoBuf;

/// <summary>A dictionary: each entry is a message of its own, the key in field 1 and the value in field 2.</summary>
public sealed class MapDecorator<TKey, TValue> : ProtoDecoratorBase where TKey : notnull where TValue : notnull
{
    private static readonly TKey defaultKey = GetDefault<TKey>()!;
    private static readonly TValue? defaultValue = GetDefault<TValue>();

    private readonly Type concreteType;
    private readonly int fieldNumber;
    private readonly bool overwriteList;
    private readonly TypedNode<TKey> key;
    private readonly TypedNode<TValue> value;

    public MapDecorator(
        Type dictionaryType, int fieldNumber, bool overwriteList,
        IProtoSerializer keyTail, WireType keyWireType, IProtoSerializer valueTail, WireType valueWireType) : base(valueTail)
    {
        ExpectedType = dictionaryType;
        concreteType = CollectionTypes.GetConcreteType(dictionaryType, typeof(KeyValuePair<TKey, TValue>));
        this.fieldNumber = fieldNumber;
        this.overwriteList = overwriteList;
        if (keyTail.RequiresOldValue)
            throw new InvalidOperationException("Key tail should not require the old value");
        key = new(new DefaultValueDecorator(defaultKey, new TagDecorator(1, keyWireType, false, keyTail)));
        var valueChain = new TagDecorator(2, valueWireType, false, valueTail);
        value = new(defaultValue is null ? valueChain : new DefaultValueDecorator(defaultValue, valueChain));
    }

    public override Type ExpectedType { get; }
    public override bool RequiresOldValue => !overwriteList;
    public override bool ReturnsValue => true;

    public override void Write(object value, ProtoWriter writer)
    {
        if (value is Dictionary<TKey, TValue> dictionary)
            foreach (var (one, its) in dictionary)
                WriteEntry(one, its, writer);
        else
            foreach (var (one, its) in (IEnumerable<KeyValuePair<TKey, TValue>>)value)
                WriteEntry(one, its, writer);
    }

    public override object Read(object? value, ProtoReader reader)
    {
        var dictionary = (IDictionary<TKey, TValue?>)(value ?? ActivatorG.Create(reader.RunStatus, concreteType));
        reader.ContainerKXBoxConsumerStack.Push(false);
        do
            ReadEntry(dictionary, reader);
        while (reader.TryReadFieldHeader(fieldNumber));
        reader.ContainerKXBoxConsumerStack.Pop();
        return dictionary;
    }

    private void WriteEntry(TKey one, TValue its, ProtoWriter writer)
    {
        ProtoWriter.WriteFieldHeader(fieldNumber, WireType.String, writer);
        var token = ProtoWriter.StartSubItem(null, writer);
        key.Write(one, writer);
        if (its is not null)
            value.Write(its, writer);
        ProtoWriter.EndSubItem(token, writer);
    }

    private void ReadEntry(IDictionary<TKey, TValue?> dictionary, ProtoReader reader)
    {
        var (one, its) = (defaultKey, defaultValue);
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case 1:
                    one = key.Read(default, reader)!;
                    break;
                case 2:
                    its = value.Read(its, reader);
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);
        dictionary[one] = its;
    }

    private static T? GetDefault<T>() => typeof(T) == typeof(string) ? (T)(object)"" : default;
}
