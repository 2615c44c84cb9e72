namespace KXProtoBuf;

/// <summary>A derived type, and the field of its base that holds its own members.</summary>
public sealed record SubType(int FieldNumber, MetaType DerivedType, DataFormat DataFormat)
{
    internal ProtoDecoratorBase BuildSerializer()
    {
        var wireType = DataFormat == DataFormat.Group ? WireType.StartGroup : WireType.String;
        var node = new SubItemSerializer(DerivedType.Type, DerivedType.Key, DerivedType, recursionCheck: false);
        return new TagDecorator(FieldNumber, wireType, strict: false, node);
    }
}
