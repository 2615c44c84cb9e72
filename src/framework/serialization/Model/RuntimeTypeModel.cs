using System.Collections.Concurrent;
using System.Text;

namespace KXProtoBuf;

/// <summary>
/// A model that grows: a type that is marked as a message joins it at its first use, others when code adds them. Look-ups
/// take no lock, changes take one.
/// </summary>
public sealed class RuntimeTypeModel : TypeModel
{
    private const int MetadataTimeoutMilliseconds = 5000;
    private const int LongestTypeName = 4096;

    private static readonly object defaultSyncObj = new();
    private static volatile RuntimeTypeModel? defaultModel;
    private static RuntimeTypeModel? defaultInMaking;

    private readonly object syncObj = new();
    private readonly object moduleSyncObj = new();
    private readonly bool isDefaultModel;
    private readonly ConcurrentDictionary<Type, MetaType> known = [];
    private readonly ConcurrentDictionary<Type, int> knownKeys = [];
    private readonly ConcurrentDictionary<Type, IProtoSerializer> rootValues = [];
    private readonly HashSet<Type> allKnownKeys = [];

    /// <summary>Types whose marks are being read; only their thread knows them.</summary>
    private readonly Dictionary<Type, MetaType> pending = [];

    private volatile MetaType[] types = [];

    internal RuntimeTypeModel(string name, bool isDefault = false)
    {
        Name = name;
        isDefaultModel = isDefault;
        Logger.Info("ProtoBuf#{0}[{1}] 动态代码功能:{2}", SeqHelper<RuntimeTypeModel>.NextSeq, name, "×");
    }

    /// <summary>The model of messages and whatever else belongs to no model of its own.</summary>
    public static RuntimeTypeModel Default => defaultModel ?? MakeDefault();

    public string Name { get; }

    /// <summary>The type's part of the model, which it joins if need be, marked or not.</summary>
    public MetaType this[Type type] => FindOrAddAuto(type, demand: true, addWithContractOnly: false)!;

    /// <summary>Null for a type that doesn't belong to the model.</summary>
    /// <param name="demand">Fails instead.</param>
    /// <param name="addWithContractOnly">Only marked types may join, and pairs.</param>
    internal MetaType? FindOrAddAuto(Type type, bool demand, bool addWithContractOnly)
    {
        ArgumentNullException.ThrowIfNull(type);
        return known.TryGetValue(type, out var found) ? found : AddAuto(type, demand, addWithContractOnly);
    }

    private MetaType? AddAuto(Type type, bool demand, bool addWithContractOnly)
    {
        MetaType? found = null;
        Change(() => found = pending.GetValueOrDefault(type) ?? known.GetValueOrDefault(type)
            ?? (CanJoin(type, demand, addWithContractOnly) ? Add(type) : null));
        return found is null && demand ? throw UnexpectedType(type) : found;
    }

    /// <summary>Runs a change while nobody else makes one.</summary>
    internal void Change(Action change)
    {
        var isTaken = false;
        try
        {
            Monitor.TryEnter(syncObj, MetadataTimeoutMilliseconds, ref isTaken);
            if (!isTaken)
                throw new TimeoutException("Timeout while inspecting metadata; this may indicate a deadlock.");
            change();
        }
        finally
        {
            if (isTaken)
                Monitor.Exit(syncObj);
        }
    }

    private static RuntimeTypeModel MakeDefault()
    {
        lock (defaultSyncObj)
        {
            // Accessors may themselves ask for the model that they are being registered with.
            if ((defaultModel ?? defaultInMaking) is { } there)
                return there;
            var made = defaultInMaking = new("Default", isDefault: true);
            try
            {
                if (The<IDefaultProtobufBooster>.May is { } booster)
                    booster.Do(made.Booster);
                else
                    Logger.Warn("没有绑定[{0}]，缺省模型只使用反射", nameof(IDefaultProtobufBooster));
                DirectProtoBufTools.AddUserDefinedTypes(made);
            }
            finally
            {
                defaultInMaking = null;
            }
            return defaultModel = made;
        }
    }

    private bool CanJoin(Type type, bool demand, bool addWithContractOnly)
    {
        if (!type.IsEnum && CoreSerializers.IsBuiltIn(type))
            return !demand ? false : throw new ArgumentException(
                $"Data of this type has inbuilt behaviour, and cannot be added to a model in this way: {type}", nameof(type));
        if (!addWithContractOnly)
            return true;
        if (CollectionTypes.GetItemType(type) is not null)
            return false;
        if (TupleTypes.TryResolve(type, out _, out _))
            return true;
        var isMarked = AutoAddProtoContractTypesOnly
            ? type.IsDefined(typeof(ProtoContractAttribute), inherit: false)
            : type.IsEnum || ContractMarks.IsMarked(type);
        return AutoAddMissingTypes && isMarked;
    }

    private MetaType Add(Type type)
    {
        ThrowIfFrozen();
        var isOutermost = pending.Count == 0;
        var typesBefore = types;
        try
        {
            var added = new MetaType(this, type, types.Length);
            types = [.. types, added];
            pending.Add(type, added);
            added.ReadMarks();
            if (isOutermost)
                foreach (var (one, its) in pending)
                {
                    known[one] = its;
                    knownKeys.TryRemove(one, out _);
                }
            return added;
        }
        catch when (isOutermost)
        {
            types = typesBefore;
            throw;
        }
        finally
        {
            if (isOutermost)
                pending.Clear();
        }
    }

    private static InvalidOperationException UnexpectedType(Type type) =>
        new($"Type is not expected, and no contract can be inferred: {type}");

    // A type's key is its place in the model. An object of a derived type is written and read by the root of its hierarchy.

    public override int GetKey(Type? type)
    {
        if (type is null)
            return -1;
        if (RunStatus.SmartLock)
            lock (moduleSyncObj)
                return knownKeys.TryGetValue(type, out var locked) ? locked : Resolve(type);
        return knownKeys.TryGetValue(type, out var key) ? key : Resolve(type);
    }

    public override void Serialize(int key, object value, ProtoWriter writer) => types[key].Serializer.Write(value, writer);
    public override object? Deserialize(int key, object? value, ProtoReader reader) => types[key].Serializer.Read(value, reader);

    internal void ResetKeyCache(string reason, Type baseType, Type derivedType)
    {
        knownKeys.Clear();
        if (RunStatus.TraceTypeModelCache)
            Mini.Warn("knownKeys Clears [{0}]", $"{reason}[{baseType.GetSourceName()}/{derivedType.GetSourceName()}]");
    }

    private int Resolve(Type type)
    {
        var key = -1;
        try
        {
            Change(() =>
            {
                key = FindOrAddAuto(type, demand: false, addWithContractOnly: true)?.Root.Key ?? -1;
                // Texts, numbers and the like need no preparation.
                if (allKnownKeys.Add(type) && RunStatus.WarmUpCompleted && key >= 0 && !type.IsEnum)
                    Logger.Warn("未预热 {0} @{1}", type.GetSourceName(), Name);
                knownKeys[type] = key;
            });
        }
        catch (Exception e) when (e is not NotSupportedException && !e.Message.Contains(type.ToString(), StringComparison.Ordinal))
        {
            throw new ProtoException($"{e.Message} ({type})", e);
        }
        if (RunStatus.TraceTypeModelCache)
            Mini.Success("{0,3} {1}", key, type.GetSourceName());
        return key;
    }

    // Values that aren't messages of the model: numbers, texts, collections, and types by name.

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

    /// <summary>No type can join or be changed any more.</summary>
    public bool Frozen
    {
        get;
        set => field = !value || !isDefaultModel ? Changed(value)
            : throw new InvalidOperationException("The default model cannot be frozen");
    }

    /// <summary>Marked types join the model when they are first used.</summary>
    public bool AutoAddMissingTypes
    {
        get;
        set => field = value || !isDefaultModel ? Changed(value)
            : throw new InvalidOperationException("The default model must allow missing types");
    } = true;

    /// <summary>Members that are zero aren't written.</summary>
    public bool UseImplicitZeroDefaults
    {
        get;
        set => field = value || !isDefaultModel ? Changed(value)
            : throw new InvalidOperationException("UseImplicitZeroDefaults cannot be disabled on the default model");
    } = true;

    /// <summary>Marks of the platform don't make a type join.</summary>
    public bool AutoAddProtoContractTypesOnly { get; set => field = Changed(value); }

    public bool InferTagFromNameDefault { get; set => field = Changed(value); }

    /// <summary>Types that can read their own texts travel as those.</summary>
    public bool AllowParseableTypes { get; set => field = Changed(value); }

    /// <summary>Dates keep whether they are local or UTC.</summary>
    public bool IncludeDateTimeKind { get; set => field = Changed(value); }

    public bool DoNotInternStrings { get; set => field = Changed(value); }

    public override bool InternStrings => !DoNotInternStrings;
    public override bool SerializeDateTimeKind => IncludeDateTimeKind;

    internal void ThrowIfFrozen()
    {
        if (Frozen)
            throw new InvalidOperationException("The model cannot be changed once frozen");
    }

    private bool Changed(bool value)
    {
        ThrowIfFrozen();
        return value;
    }

    // Texts for those who look into a model. Those with a file write it into the temp folder and give its path.

    /// <summary>The types that were asked for, with their keys.</summary>
    public string DumpKnownKeys() => Save("PBKnownKeys.txt", knownKeys
        .OrderBy(static one => one.Key.GetNameForSortG(), StringComparer.Ordinal)
        .Select(static one => $"\t{one.Value,3}\t{one.Key.GetSourceName()}"));

    public string DumpTypes() => Save("PBTypes.txt", types
        .Select(static one => one.Type)
        .OrderBy(static one => one.GetNameForSortG(), StringComparer.Ordinal)
        .Select(static one => one.GetSourceName()));

    public string DumpSersToFile() => Save("PBSers.txt", [DumpSers()]);

    /// <summary>The trees of nodes, each message type once.</summary>
    public string DumpSers(Predicate<Type>? filter = null)
    {
        var text = new StringBuilder();
        var shown = new HashSet<IProtoSerializer>(ReferenceEqualityComparer.Instance);
        foreach (var one in types.Where(one => filter is null || filter(one.Type))
            .OrderBy(static one => one.Type.GetNameForSortG(), StringComparer.Ordinal))
            Append(one.Serializer, 0);
        return text.ToString();

        void Append(IProtoSerializer node, int level)
        {
            text.Append('\t', level).AppendLine((node as IHasSimpleInfo)?.SimpleInfo ?? node.GetType().GetSourceName());
            if (shown.Add(node) && node is IHasSubSerializers parent)
                foreach (var child in parent.SubSerializers)
                    Append(child, level + 1);
        }
    }

    private static string Save(string name, IEnumerable<string> lines)
    {
        var path = PlatformAware.InTemp(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, lines);
        return path;
    }
}
