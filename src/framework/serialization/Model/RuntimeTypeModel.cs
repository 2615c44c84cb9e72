using System.Collections.Concurrent;

namespace KXProtoBuf;

/// <summary>
/// A model that grows: a type that is marked as a message joins it at its first use, others when code adds them. Look-ups
/// take no lock, changes take one.
/// </summary>
public sealed partial class RuntimeTypeModel : TypeModel
{
    private const int MetadataTimeoutMilliseconds = 5000;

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
}
