namespace KXProtoBuf;

// Values that aren't messages of the model: numbers, texts, collections, and types by name.
public sealed partial class RuntimeTypeModel
{
    private const int LongestTypeName = 4096;

    internal override void SerializeAuxiliary(object value, ProtoWriter writer) =>
        GetRootValue(value.GetType()).Write(value, writer);

    internal override object? DeserializeAuxiliary(Type type, object? value, ProtoReader reader) =>
        GetRootValue(Nullable.GetUnderlyingType(type) ?? type).Read(value, reader);

    internal override string SerializeType(Type type) => type.ToString();

    /// <summary>
    /// Looks in what the program has loaded, and takes only what is a message anyway. A name with modules in it, as
    /// <see cref="SerializeType"/> never writes, could load one; types nested endlessly in each other would end the process.
    /// </summary>
    internal override Type? DeserializeType(string name) =>
        name.Length > LongestTypeName || name.Contains("[[", StringComparison.Ordinal) ? null
        : AppDomain.CurrentDomain.GetAssemblies()
            .Select(module => module.GetType(name, throwOnError: false))
            .FirstOrDefault(type => type is not null && (CoreSerializers.IsBuiltIn(type) || GetKey(type) >= 0));

    private IProtoSerializer GetRootValue(Type type) =>
        rootValues.TryGetValue(type, out var known) ? known : rootValues.GetOrAdd(type, MakeRootValue);

    private RootValueSerializer MakeRootValue(Type type)
    {
        if (CollectionTypes.GetItemType(type) is not { } itemType)
            return CoreSerializers.IsBuiltIn(type) ? new(this, type) : throw UnexpectedType(type);
        // Queries and the like can be written as they are, and are read as lists.
        var canBeRead = type.IsArray || typeof(ICollection<>).MakeGenericType(itemType).IsAssignableFrom(type)
            || CollectionTypes.GetAddMethod(type, itemType) is not null;
        return new(this, canBeRead ? type : typeof(IEnumerable<>).MakeGenericType(itemType));
    }
}
