namespace KXProtoBuf;

public static class CollectionDecorator
{
    /// <param name="type">An array, or anything that has items and takes more of them.</param>
    /// <param name="tail">Reads and writes one item.</param>
    public static ProtoDecoratorBase Create(
        RuntimeTypeModel model, Type type, Type itemType, IProtoSerializer tail, CollectionLayout layout) =>
        type.IsArray
            ? Node.Create(typeof(ArrayDecorator<>), [itemType], layout, tail)
            : Node.Create(typeof(ListDecorator<>), [itemType], model, type, layout, tail);
}
