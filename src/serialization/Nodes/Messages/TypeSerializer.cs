using System.Collections;

namespace KXProtoBuf;

/// <summary>
/// The root of a message type: finds the node of each field that comes, and has all members written in the order of their
/// numbers, after those of a derived type.
/// </summary>
public sealed class TypeSerializer : IProtoTypeSerializer, IHasBoostCreate, IHasSimpleInfo, IHasSubSerializers
{
    private readonly RuntimeTypeModel model;
    private readonly ObjectMaker maker;
    private readonly CallbackSet callbacks;
    private readonly IBoxedCollectionCopy? copyer;
    private readonly DirectReader? direct;
    private readonly DirectMembers directMembers;
    private readonly int[] fieldNumbers;
    private readonly ProtoDecoratorBase[] serializers;
    private readonly ProtoDecoratorBase[] members;
    private readonly SerIndex index;
    private readonly bool isRootType;
    private readonly bool isExtensible;
    private readonly bool canBeBoxed;
    private readonly bool canHaveInheritance;

    /// <param name="serializers">One for each field number. Those of derived types expect these.</param>
    internal TypeSerializer(MetaType type, int[] fieldNumbers, ProtoDecoratorBase[] serializers)
    {
        ExpectedType = type.Type;
        Array.Sort(fieldNumbers, serializers);
        for (var i = 1; i < fieldNumbers.Length; i++)
            if (fieldNumbers[i] == fieldNumbers[i - 1])
                throw new InvalidOperationException($"{ExpectedType} FieldNo重复：{string.Join(", ", fieldNumbers)}");
        this.fieldNumbers = fieldNumbers;
        this.serializers = serializers;
        members = Array.FindAll(serializers, one => one.ExpectedType == ExpectedType);
        index = SerIndexFactory.Get(ExpectedType, serializers);

        model = type.Model;
        callbacks = type.Callbacks;
        isRootType = type.BaseType is null;
        maker = new(type);
        isExtensible = typeof(IExtensible).IsAssignableFrom(ExpectedType);
        if (isExtensible && (!isRootType || ExpectedType.IsValueType || members.Length < serializers.Length))
            throw new NotSupportedException("IExtensible is not supported in structs or classes with inheritance");

        direct = model.Booster.TryGetReader(ExpectedType);
        directMembers = new(direct, fieldNumbers, serializers);
        copyer = model.Booster.TryGetCopyer(maker.Type);
        canBeBoxed = copyer is not null && maker.Creator is not null && callbacks.IsEmpty
            && Array.TrueForAll(serializers, static one => one is IBoostedMember { WorksInBox: true });
        canHaveInheritance = CalcCanHaveInheritance();
    }

    public Type ExpectedType { get; }
    public bool RequiresOldValue => true;
    public bool ReturnsValue => false;
    public string SimpleInfo => $"TypeSerializer[{ExpectedType.GetSourceName()}]";
    public IEnumerable<IProtoSerializer> SubSerializers => serializers;
    public Func<bool, object>? BoosterCreate => maker.Creator;

    /// <summary>A struct comes in a pooled box if everything about it can be done there.</summary>
    public bool IsKXBoxedProducer => canBeBoxed && MWPBConfig.EnableKXStructBoxProducer
        && MWPBConfig.EnableNewBoost && MWPBConfig.EnableSetBoost && MWPBConfig.EnableGetBoost;

    public void CopyListAndDispose(IList dst, ref KXPooledList src) => copyer!.CopyListAndDispose(dst, ref src);
    public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) => copyer!.CopyArrayAndDispose(dst, offset, ref src);

    /// <param name="oldValue">The box that was read already.</param>
    public void FillArray(Array array, int index, ProtoReader reader, object? oldValue) => copyer!.FillArray(array, index, oldValue!);

    /// <inheritdoc cref="FillArray"/>
    public void AppendList(IList list, ProtoReader reader, object? oldValue) => copyer!.AppendList(list, oldValue!);

    public void Write(object value, ProtoWriter writer)
    {
        if (isRootType)
            Callback(value, CallbackType.BeforeSerialize, writer.Context);
        GetMoreSpecificSerializer(value)?.Write(value, writer);
        foreach (var member in members)
            member.Write(value, writer);
        if (isExtensible)
            ProtoWriter.AppendExtensionData((IExtensible)value, writer);
        if (isRootType)
            Callback(value, CallbackType.AfterSerialize, writer.Context);
    }

    public object? Read(object? value, ProtoReader reader)
    {
        if (value is not null && isRootType)
            Callback(value, CallbackType.BeforeDeserialize, reader.Context);
        int place = 0, lastField = 0;
        var isDirect = direct is not null && MWPBConfig.EnableSetBoost && MWPBConfig.EnableGetBoost;
        // Only a field can tell which derived type the object has.
        if (isDirect && members.Length == serializers.Length)
            value ??= CreateInstance(reader, includeLocalCallback: true);
        while (true)
        {
            if (isDirect && value is not null)
                direct!.Read(value, directMembers, reader);
            var field = reader.ReadFieldHeader();
            if (field <= 0)
                break;
            // Fields mostly come in order, so that the next one is near.
            if (field < lastField)
                place = 0;
            if (Find(field, place) is var found && found < 0)
            {
                value ??= CreateInstance(reader, includeLocalCallback: true);
                ReadUnknown(value, reader);
                continue;
            }
            place = found;
            lastField = field;
            var node = serializers[place];
            if (members.Length < serializers.Length && node.ExpectedType != ExpectedType)
                value = ReadDerived(value, node, reader);
            else
                node.Read(value ??= CreateInstance(reader, includeLocalCallback: true), reader);
        }
        value ??= CreateInstance(reader, includeLocalCallback: true);
        if (isRootType)
            Callback(value, CallbackType.AfterDeserialize, reader.Context);
        return value;
    }

    public bool CanCreateInstance() => true;
    public object CreateInstance(ProtoReader reader) => CreateInstance(reader, includeLocalCallback: false);

    public bool HasCallbacks(CallbackType callbackType) => MWPBConfig.EnableCallbacks
        && (callbacks[callbackType] is not null
            || (MWPBConfig.EnableSerIndex ? index.HasCallbacksCached(callbackType) : index.HasCallbacks(callbackType)));

    public void Callback(object value, CallbackType callbackType, SerializationContext context)
    {
        if (!MWPBConfig.EnableCallbacks)
            return;
        callbacks.Invoke(callbackType, value, context);
        (GetMoreSpecificSerializer(value) as IProtoTypeSerializer)?.Callback(value, callbackType, context);
    }

    private int Find(int field, int from)
    {
        var numbers = fieldNumbers;
        for (var i = from; i < numbers.Length; i++)
            if (numbers[i] == field)
                return i;
        return -1;
    }

    private object CreateInstance(ProtoReader reader, bool includeLocalCallback)
    {
        var made = maker.Make(reader, IsKXBoxedProducer && reader.CanProduceKXStructBox);
        ProtoReader.NoteObject(made, reader);
        if (includeLocalCallback)
            callbacks.Invoke(CallbackType.BeforeDeserialize, made, reader.Context);
        return made;
    }

    private void ReadUnknown(object value, ProtoReader reader)
    {
        if (isExtensible)
            reader.AppendExtensionData((IExtensible)value);
        else
            reader.SkipField();
    }

    /// <summary>Members of the base may have come before it was known which type the object has.</summary>
    private static object? ReadDerived(object? value, ProtoDecoratorBase node, ProtoReader reader)
    {
        if (value is not null && !node.ExpectedType.IsInstanceOfType(value))
        {
            if (!node.ExpectedType.IsSubclassOf(value.GetType()))
                throw reader.Damaged($"A {value.GetType()} can't be a {node.ExpectedType} as well");
            var derived = ((IProtoTypeSerializer)node).CreateInstance(reader);
            ProtoReader.Merge(reader, value, derived);
            value = derived;
        }
        return node.Read(value, reader);
    }

    private IProtoSerializer? GetMoreSpecificSerializer(object value)
    {
        if (!(MWPBConfig.EnableCanHaveSubCache ? canHaveInheritance : CalcCanHaveInheritance()))
            return null;
        var actualType = value.GetType();
        if (actualType == ExpectedType)
            return null;
        var found = MWPBConfig.EnableSerIndex ? index.GetSpecificSerCached(actualType) : index.GetSpecificSer(actualType);
        return found is null && actualType != maker.Type
            ? throw new InvalidOperationException($"Unexpected sub-type: {actualType}")
            : found;
    }

    private bool CalcCanHaveInheritance() =>
        !ExpectedType.IsSealed && !(MWPBConfig.EnableManualSeal && model.Booster.IsMarkSealed(ExpectedType));
}
