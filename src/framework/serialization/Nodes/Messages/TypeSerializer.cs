/*
 * Serializes objects of a model type through a sorted array of field nodes, some for the type's
 * own members and some for derived types. Read puts off creating the object while a derived type
 * may still turn up, lets the generated reader take the fields it can, and sends the others to
 * their nodes by number. SerIndex answers which derived type's node serves an object, and
 * SerIndexFactory shares one index among users of the same array. The lookup tables are built in
 * the constructor, so the arrays must not change afterwards.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>
/// The root of a message type: finds the node of each field that comes, and has all members written in the order of their
/// numbers, after those of a derived type.
/// </summary>
public sealed class TypeSerializer : IProtoTypeSerializer, IHasBoostCreate, IHasSimpleInfo, IHasSubSerializers
{
    /// <summary>Larger field numbers are rare, and would need a large table.</summary>
    private const int MostNearNodes = 256;

    private readonly RuntimeTypeModel model;
    private readonly ObjectMaker maker;
    private readonly CallbackSet callbacks;
    private readonly IBoxedCollectionCopy? copyer;
    private readonly DirectReader? direct;
    private readonly DirectMembers directMembers;
    /// <summary>
    /// Ascending, without duplicates, and parallel to serializers: a number and its node have the
    /// same place.
    /// </summary>
    private readonly int[] fieldNumbers;
    private readonly ProtoDecoratorBase?[] nearNodes;
    private readonly ProtoDecoratorBase[] serializers;
    /// <summary>
    /// The nodes in serializers whose ExpectedType is this type. The rest belong to derived types,
    /// so unequal lengths mean that there are derived types.
    /// </summary>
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
        // Sorts both arrays together and in place, so the caller's arrays change: 5, 1 with nodes
        // a, b becomes 1, 5 with b, a. Duplicates are then neighbours, which the loop below relies
        // on.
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
        // One member that can't work in a box, a callback, or a missing copyer or creator rules
        // out pooled boxes for the whole type.
        canBeBoxed = copyer is not null && maker.Creator is not null && callbacks.IsEmpty
            && Array.TrueForAll(serializers, static one => one is IBoostedMember { WorksInBox: true });
        canHaveInheritance = CalcCanHaveInheritance();
        // Excludes derived types, callbacks and extension data, because the short path in
        // ReadMessage has no steps for them.
        IsDirect = !isExtensible && callbacks.IsEmpty && members.Length == serializers.Length
            && (direct?.ReadInPlace is not null || direct is not null && maker.Direct is not null);
        Key = type.Key;
        // The table reaches to the largest number but ends at 255: numbers 1 and 3 need 4 places,
        // while 1 and 300 get 256 and leave 300 to FindFar. Without fields it is empty.
        nearNodes = new ProtoDecoratorBase?[Math.Min(fieldNumbers is [] ? 0 : fieldNumbers[^1] + 1, MostNearNodes)];
        for (var i = 0; i < fieldNumbers.Length && fieldNumbers[i] < nearNodes.Length; i++)
            nearNodes[fieldNumbers[i]] = serializers[i];
    }

    public Type ExpectedType { get; }
    public bool RequiresOldValue => true;
    public bool ReturnsValue => false;
    public string SimpleInfo => $"TypeSerializer[{ExpectedType.GetSourceName()}]";
    public IEnumerable<IProtoSerializer> SubSerializers => serializers;
    public Func<bool, object>? BoosterCreate => maker.Creator;

    private static bool CanReadDirectly => MWPBConfig.EnableSetBoost && MWPBConfig.EnableGetBoost;

    /// <summary>Generated code reads messages of the type in others, without the nodes between.</summary>
    internal bool IsDirect { get; }

    /// <summary>The model's number for the type.</summary>
    internal int Key { get; }

    /// <summary>A struct comes in a pooled box if everything about it can be done there.</summary>
    public bool IsKXBoxedProducer => canBeBoxed && MWPBConfig.EnableKXStructBoxProducer
        && MWPBConfig.EnableNewBoost && MWPBConfig.EnableSetBoost && MWPBConfig.EnableGetBoost;

    /// <summary>
    /// Call the copying methods only when IsKXBoxedProducer is true, which implies that there is a
    /// copyer.
    /// </summary>
    public void CopyListAndDispose(IList dst, ref KXPooledList src) => copyer!.CopyListAndDispose(dst, ref src);
    public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) => copyer!.CopyArrayAndDispose(dst, offset, ref src);

    /// <param name="oldValue">The box that was read already.</param>
    public void FillArray(Array array, int index, ProtoReader reader, object? oldValue) => copyer!.FillArray(array, index, oldValue!);

    /// <inheritdoc cref="FillArray"/>
    public void AppendList(IList list, ProtoReader reader, object? oldValue) => copyer!.AppendList(list, oldValue!);

    /// <summary>
    /// The derived type's node writes its part as one nested field before the members here. Coming
    /// first, that field lets Read create the right type at once instead of merging later. For C :
    /// B : A, the node of A writes a field with B's part, which in turn starts with C's.
    /// </summary>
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
        var direct = CanReadDirectly ? this.direct : null;
        // Only a field can tell which derived type the object has.
        if (direct is not null && members.Length == serializers.Length)
            value ??= CreateInstance(reader, includeLocalCallback: true);
        // Generated code and nodes take turns: the direct reader goes as far as it can, then one
        // field goes through its node, and the direct reader tries again. When nothing is left,
        // the next header isn't positive and the loop ends.
        while (true)
        {
            if (direct is not null && value is not null)
                direct.Read(value, directMembers, reader);
            var field = reader.ReadFieldHeader();
            if (field <= 0)
                break;
            var node = field < nearNodes.Length ? nearNodes[field] : FindFar(field);
            if (node is null)
            {
                value ??= CreateInstance(reader, includeLocalCallback: true);
                ReadUnknown(value, reader);
                continue;
            }
            // Members have nodes of their own.
            if (members.Length < serializers.Length && node is TagDecorator derived)
                value = ReadDerived(value, derived, reader);
            else
                node.Read(value ??= CreateInstance(reader, includeLocalCallback: true), reader);
        }
        value ??= CreateInstance(reader, includeLocalCallback: true);
        if (isRootType)
            Callback(value, CallbackType.AfterDeserialize, reader.Context);
        return value;
    }

    /// <summary>Reads the message whose header was read. For generated code.</summary>
    internal object ReadMessage(object? value, ProtoReader reader)
    {
        // Callers must make sure of IsDirect, or the generated reader used below may be missing.
        // The token has to go to EndSubItem once the fields are read.
        var token = ProtoReader.StartSubItem(reader);
        // With callbacks on or EnableNewBoost off, Read does the work. Otherwise the generated
        // reader goes first, and Read continues on the same object with whatever fields are left.
        if (MWPBConfig.EnableNewBoost && !MWPBConfig.EnableCallbacks)
        {
            if (value is null)
            {
                value = maker.Direct!(reader);
                ProtoReader.NoteObject(value, reader);
            }
            direct!.Read(value, directMembers, reader);
        }
        // There may be fields that only the nodes can read.
        if (value is null || !reader.IsBlockRead)
            value = Read(value, reader)!;
        ProtoReader.EndSubItem(token, reader);
        return value;
    }

    /// <inheritdoc cref="ReadMessage"/>
    internal void ReadMessage<T>(ref T value, KXStructBoxPool<T> pool, ProtoReader reader) where T : struct
    {
        // Unsafe.As checks nothing, so T must be the type that ReadInPlace was generated for. The
        // struct is filled by reference; if fields are left, pool.Read gets the value as it is so
        // far and goes on with this node.
        var token = ProtoReader.StartSubItem(reader);
        Unsafe.As<DirectReader.ReadingInPlace<T>>(direct!.ReadInPlace!)(ref value, directMembers, reader);
        if (!reader.IsBlockRead)
            value = pool.Read(value, this, reader);
        ProtoReader.EndSubItem(token, reader);
    }

    public bool CanCreateInstance() => true;
    public object CreateInstance(ProtoReader reader) => CreateInstance(reader, includeLocalCallback: false);

    public bool HasCallbacks(CallbackType callbackType) => MWPBConfig.EnableCallbacks
        && (callbacks[callbackType] is not null
            || (MWPBConfig.EnableSerIndex ? index.HasCallbacksCached(callbackType) : index.HasCallbacks(callbackType)));

    /// <summary>
    /// Runs base callbacks before derived ones, which is why Write and Read call it only at the
    /// root. For an object of type C : B : A, A comes first, then B's node, then C's, where
    /// GetMoreSpecificSerializer gives null and the walk ends.
    /// </summary>
    public void Callback(object value, CallbackType callbackType, SerializationContext context)
    {
        if (!MWPBConfig.EnableCallbacks)
            return;
        callbacks.Invoke(callbackType, value, context);
        (GetMoreSpecificSerializer(value) as IProtoTypeSerializer)?.Callback(value, callbackType, context);
    }

    /// <summary>
    /// BinarySearch gives a negative number for a miss: with 1 and 300, field 300 is found at place
    /// 1, while 299 gives -2 and so null.
    /// </summary>
    private ProtoDecoratorBase? FindFar(int field) =>
        Array.BinarySearch(fieldNumbers, field) is var place and >= 0 ? serializers[place] : null;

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
    private static object? ReadDerived(object? value, TagDecorator node, ProtoReader reader)
    {
        // No object, or one that fits already, goes straight to the node. A base object is
        // replaced by a new derived one that takes over what was read. Anything else is an error:
        // if B and C both derive from A, a B can't become a C when C's field follows.
        if (value is not null && !node.ExpectedType.IsInstanceOfType(value))
        {
            if (!node.ExpectedType.IsSubclassOf(value.GetType()))
                throw reader.Damaged($"A {value.GetType()} can't be a {node.ExpectedType} as well");
            var derived = ((IProtoTypeSerializer)node).CreateInstance(reader);
            ProtoReader.Merge(reader, value, derived);
            value = derived;
        }
        // ReadMessage skips CheckHeader, so it may serve only tags with nothing to check; for
        // others Message is null.
        return CanReadDirectly && node.Message?.Direct is { } direct ? direct.ReadMessage(value, reader) : node.Read(value, reader);
    }

    /// <summary>
    /// Null ends the walk towards derived types: the object is of this type, the type can't have
    /// subtypes, or no node covers the type that maker makes. Another type without a node throws
    /// instead of being written in part.
    /// </summary>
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

/// <summary>Remembers which derived type's node serves an object, and whether any of them has callbacks.</summary>
public sealed class SerIndex(Type forType, IProtoSerializer[] sers)
{
    private readonly ConcurrentDictionary<CallbackType, bool> hasCallbackCache = [];
    /// <summary>
    /// Null is remembered too, so a type without a node isn't searched for again.
    /// </summary>
    private readonly ConcurrentDictionary<Type, IProtoSerializer?> specificSerCache = [];

    public Type ForType { get; } = forType;

    /// <summary>How often the nodes were really searched.</summary>
    public int HasCallBackCount { get; private set; }

    /// <inheritdoc cref="HasCallBackCount"/>
    public int GetSpecificSerCount { get; private set; }

    /// <summary>How often anybody asked.</summary>
    public int HasCallBackCachedCount { get; private set; }

    /// <inheritdoc cref="HasCallBackCachedCount"/>
    public int GetSpecificSerCachedCount { get; private set; }

    /// <summary>
    /// While callbacks are off, the nodes would answer no, and the cache would keep that answer
    /// after they are turned on; so nothing is asked or stored then.
    /// </summary>
    public bool HasCallbacksCached(CallbackType callbackType)
    {
        if (!MWPBConfig.EnableCallbacks)
            return false;
        HasCallBackCachedCount++;
        return hasCallbackCache.GetOrAdd(callbackType, HasCallbacks);
    }

    /// <summary>
    /// Nodes of ForType are its own members and are passed over; the others must be nodes of
    /// derived types, or the cast fails.
    /// </summary>
    public bool HasCallbacks(CallbackType callbackType)
    {
        HasCallBackCount++;
        foreach (var ser in sers)
            if (ser.ExpectedType != ForType && ((IProtoTypeSerializer)ser).HasCallbacks(callbackType))
                return true;
        return false;
    }

    public bool GetSpecificSerCached(Type actualType, out IProtoSerializer? ser)
    {
        GetSpecificSerCachedCount++;
        ser = GetSpecificSerCached(actualType);
        return ser is not null;
    }

    /// <summary>Null for a type that none of the derived types covers.</summary>
    public IProtoSerializer? GetSpecificSerCached(Type actualType) =>
        specificSerCache.TryGetValue(actualType, out var known) ? known : specificSerCache.GetOrAdd(actualType, GetSpecificSer);

    /// <inheritdoc cref="GetSpecificSerCached"/>
    public IProtoSerializer? GetSpecificSer(Type actualType)
    {
        // The first match in array order wins. With nodes for B and D, an object of type C : B
        // gets B's node, which then looks for C among its own.
        GetSpecificSerCount++;
        foreach (var ser in sers)
            if (ser.ExpectedType != ForType && ser.ExpectedType.IsAssignableFrom(actualType))
                return ser;
        return null;
    }
}

public static class SerIndexFactory
{
    /// <summary>
    /// Keyed by the array object, not its contents, and held weakly: an entry can go when nothing
    /// else holds the array, even though the index refers to it.
    /// </summary>
    private static readonly ConditionalWeakTable<IProtoSerializer[], SerIndex> indexes = [];

    public static int SerIndexCount => indexes.Count();

    /// <summary>One index for each array, whatever is in it.</summary>
    public static SerIndex Get(Type forType, IProtoSerializer[] sers) =>
        indexes.GetValue(sers, nodes => new(forType, nodes));

    /// <summary>Forgets all; whoever has one keeps it.</summary>
    public static void Reset() => indexes.Clear();
}
