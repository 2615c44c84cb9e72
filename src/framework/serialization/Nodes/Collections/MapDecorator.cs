namespace KXProtoBuf;

/// <summary>A dictionary: each entry is a message of its own, the key in field 1 and the value in field 2.</summary>
/// <param name="keyTail">Reads and writes field 1 of an entry.</param>
/// <param name="valueTail">Reads and writes field 2 of an entry.</param>
public sealed class MapDecorator<TKey, TValue>(
    Type dictionaryType, int fieldNumber, bool overwriteList, IProtoSerializer keyTail, IProtoSerializer valueTail)
    : ProtoDecoratorBase(valueTail) where TKey : notnull where TValue : notnull
{
    private static readonly TKey defaultKey = GetDefault<TKey>()!;
    private static readonly bool hasCollections = CollectionTypes.GetItemType(typeof(TValue)) is not null;

    private readonly Type concreteType = CollectionTypes.GetConcreteType(dictionaryType, typeof(KeyValuePair<TKey, TValue>));
    private readonly TypedNode<TKey> key = new(keyTail);
    private readonly TypedNode<TValue> value = new(valueTail);

    public override Type ExpectedType => dictionaryType;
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
        var one = defaultKey;
        var its = GetDefault<TValue>();
        var token = ProtoReader.StartSubItem(reader);
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case 1:
                    one = key.Read(one, reader)!;
                    break;
                case 2:
                    its = value.Read(its, reader);
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        ProtoReader.EndSubItem(token, reader);
        // An empty collection leaves no trace in an entry.
        dictionary[one] = its is null && hasCollections ? (TValue?)CollectionTypes.CreateEmpty(typeof(TValue)) : its;
    }

    private static T? GetDefault<T>() => typeof(T) == typeof(string) ? (T)(object)"" : default;
}
