namespace KXProtoBuf;

/// <summary>
/// An object that others may mean as well: its first mention brings it whole, later ones only its number. Its type can travel along,
/// for a member that takes several.
/// </summary>
/// <param name="type">Of the member.</param>
/// <param name="key">The model's number for that type, or below zero.</param>
internal sealed class ReferenceSerializer(Type type, int key, bool asReference, bool dynamicType) : IProtoSerializer
{
    private const int KnownField = 1, TypeField = 3, ObjectField = 10;

    public Type ExpectedType => type;
    public bool RequiresOldValue => true;
    public bool ReturnsValue => true;

    public void Write(object value, ProtoWriter writer)
    {
        var token = ProtoWriter.StartSubItem(null, writer);
        if (asReference && writer.NetCache.Add(value) is (var number, true))
        {
            ProtoWriter.WriteFieldHeader(KnownField, WireType.Variant, writer);
            ProtoWriter.WriteInt32(number, writer);
        }
        else
        {
            var actual = key;
            if (dynamicType)
            {
                actual = writer.Model.GetKey(value.GetType());
                // The reader finds no other types by their names.
                if (actual < 0 && !CoreSerializers.IsBuiltIn(value.GetType()))
                    throw new InvalidOperationException($"DynamicType cannot be used with {value.GetType()}");
                ProtoWriter.WriteFieldHeader(TypeField, WireType.String, writer);
                ProtoWriter.WriteType(value.GetType(), writer);
            }
            ProtoWriter.WriteFieldHeader(ObjectField, WireType.String, writer);
            ProtoWriter.WriteObject(value, actual, writer);
        }
        ProtoWriter.EndSubItem(token, writer);
    }

    public object? Read(object? value, ProtoReader reader)
    {
        var token = ProtoReader.StartSubItem(reader);
        var (actual, named) = (key, type);
        while (reader.ReadFieldHeader() is var field and > 0)
        {
            switch (field)
            {
                case KnownField:
                    value = reader.NetCache[reader.ReadInt32()];
                    if (!type.IsInstanceOfType(value))
                        throw reader.Damaged($"No {type} was here before");
                    break;
                case TypeField:
                    named = reader.ReadType();
                    if (!type.IsAssignableFrom(named))
                        throw reader.Damaged($"A {named} is no {type}");
                    actual = reader.Model.GetKey(named);
                    break;
                case ObjectField when asReference:
                    var (number, _) = reader.NetCache.Add(null);
                    // A text or number makes no object that others could mean from within.
                    if (actual >= 0)
                        reader.TrapNextObject(number);
                    reader.NetCache[number] = value = ProtoReader.ReadTypedObject(null, actual, reader, named);
                    break;
                case ObjectField:
                    value = ProtoReader.ReadTypedObject(actual >= 0 ? value : null, actual, reader, named);
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        }
        ProtoReader.EndSubItem(token, reader);
        return value;
    }
}
