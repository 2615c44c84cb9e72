using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Engine;
using Getter = System.Func<object, bool, object?>;
using Setter = System.Action<object, object?>;

namespace KXProtoBuf;

/// <summary>
/// The generated accessors of one type model. Without one for a type or a member the serializer works by reflection.
/// It is filled while the model is set up; what was registered for later joins when somebody asks for its type.
/// </summary>
public sealed class Booster
{
    private readonly HashSet<Type> sealedTypes = [];
    private readonly Dictionary<Type, Func<bool, object>> creators = [];
    private readonly Dictionary<Type, DirectReader> readers = [];
    private readonly Dictionary<Type, Dictionary<string, Setter>> setters = [];
    private readonly Dictionary<Type, Dictionary<string, Getter>> getters = [];
    private readonly Dictionary<Type, IBoxedCollectionCopy> copyers = [];
    private readonly List<(Func<Type[]> Types, Action<Type> Register)> later = [];
    private readonly HashSet<Type> settled = [];
    private readonly List<Type> allTypes = [];

    private readonly Dictionary<Type, Func<int, IList>> listCreators = new()
    {
        [typeof(List<sbyte>)] = static cap => new List<sbyte>(cap),
        [typeof(List<byte>)] = static cap => new List<byte>(cap),
        [typeof(List<short>)] = static cap => new List<short>(cap),
        [typeof(List<ushort>)] = static cap => new List<ushort>(cap),
        [typeof(List<int>)] = static cap => new List<int>(cap),
        [typeof(List<uint>)] = static cap => new List<uint>(cap),
        [typeof(List<float>)] = static cap => new List<float>(cap),
        [typeof(List<char>)] = static cap => new List<char>(cap),
        [typeof(List<ulong>)] = static cap => new List<ulong>(cap),
        [typeof(List<long>)] = static cap => new List<long>(cap),
        [typeof(List<double>)] = static cap => new List<double>(cap),
    };

    /// <summary>The types that the booster can make.</summary>
    public IEnumerable<Type> Types
    {
        get
        {
            lock (later)
                foreach (var type in later.SelectMany(static one => one.Types()).ToArray())
                    Settle(type);
            return creators.Keys;
        }
    }

    /// <summary>The types known to <see cref="RegisterTypeDevOnly"/>.</summary>
    public IReadOnlyList<Type> AllTypes => allTypes;

    /// <summary>For accessors of many types: those of a type join when somebody asks for it, as a program needs few at first.</summary>
    /// <param name="types">All that there are.</param>
    /// <param name="register">Registers the accessors of a type, if there are any.</param>
    public void RegisterLater(Func<Type[]> types, Action<Type> register)
    {
        lock (later)
        {
            later.Add((types, register));
            settled.Clear();
        }
    }

    /// <param name="fac">
    /// Makes an object. For a struct, true asks for a pooled box (<see cref="IKXBoxed"/>), false for an ordinary one.
    /// </param>
    public void RegisterNew(Type t, Func<bool, object> fac) => Put(creators, t, t, fac);

    /// <param name="t">The type of the list, not of its items.</param>
    /// <param name="fac">Gets the capacity.</param>
    public void RegisterListNew(Type t, Func<int, IList> fac) => Put(listCreators, ItemOf(t), t, fac);

    /// <summary>Comes before the setters of the same members wherever it can.</summary>
    public void RegisterRead(Type type, DirectReader reader) => Put(readers, type, type, reader);

    /// <param name="setter">
    /// Gets the object, or the pooled box of a struct, and the value. A number may come as <see cref="KXBoxedInt"/> and a
    /// struct in a pooled box: the setter takes it out once.
    /// </param>
    public void RegisterSet(Type type, string propOrField, Setter setter) => Put(setters, type, propOrField, setter);

    /// <param name="getter">Gets the object, and whether a struct may be given in a pooled box.</param>
    public void RegisterGet(Type type, string propOrField, Getter getter) => Put(getters, type, propOrField, getter);

    /// <summary>For structs that come in pooled boxes.</summary>
    public void Register(Type type, IBoxedCollectionCopy copyer) => Put(copyers, type, type, copyer);

    /// <summary>Tells that nothing derives from these types, so that writing needn't look.</summary>
    public void MarkTypesAsSealed(IEnumerable<Type>? types)
    {
        if (types is null)
            return;
        foreach (var one in types)
            MarkTypeAsSealed(one);
    }

    public void MarkTypeAsSealed(Type type)
    {
        lock (later)
            sealedTypes.Add(type);
    }

    public bool IsMarkSealed(Type type)
    {
        lock (later)
        {
            Settle(type);
            return sealedTypes.Contains(type);
        }
    }

    public bool HasCreator(Type type) => TryGetCreator(type) is not null;
    public Func<bool, object>? TryGetCreator(Type type) => Find(creators, type, type);
    public bool TryGetCreator(Type type, [NotNullWhen(true)] out Func<bool, object>? fac) => (fac = TryGetCreator(type)) is not null;
    public Func<int, IList>? TryGetListCreator(Type type) => Find(listCreators, ItemOf(type), type);
    public IBoxedCollectionCopy? TryGetCopyer(Type type) => Find(copyers, type, type);
    public DirectReader? TryGetReader(Type type) => Find(readers, type, type);

    public bool TryGetSetterDict(Type type, [NotNullWhen(true)] out Dictionary<string, Setter>? ret) =>
        (ret = Find(setters, type, type)) is not null;

    public bool TryGetGetterDict(Type type, [NotNullWhen(true)] out Dictionary<string, Getter>? ret) =>
        (ret = Find(getters, type, type)) is not null;

    public bool TryGetSetter(Type type, string propOrField, [NotNullWhen(true)] out Setter? setter) =>
        TryGetMember(setters, type, propOrField, out setter);

    public bool TryGetGetter(Type type, string propOrField, [NotNullWhen(true)] out Getter? getter) =>
        TryGetMember(getters, type, propOrField, out getter);

    public void RegisterTypeDevOnly(Type t)
    {
        if (BoosterConfig.RegisterAllTypes)
            allTypes.Add(t);
    }

    public void SetAllTypeCapDevOnly(int cap) => allTypes.Capacity = cap;

    public void Dump() => Mini.Info(string.Join("\r\n", Types.Select(static one => one.FullName)));

    private static Type ItemOf(Type list) => list.IsGenericType ? list.GetGenericArguments()[0] : list;

    /// <param name="type">The type whose accessors the table has to have.</param>
    private T? Find<T>(Dictionary<Type, T> table, Type type, Type key) where T : class
    {
        lock (later)
        {
            Settle(type);
            return table.GetValueOrDefault(key);
        }
    }

    /// <inheritdoc cref="Find"/>
    private void Put<T>(Dictionary<Type, T> table, Type type, Type key, T value)
    {
        lock (later)
        {
            Settle(type);
            table[key] = value;
        }
    }

    private void Settle(Type type)
    {
        if (settled.Add(type))
            foreach (var (_, register) in later)
                register(type);
    }

    private void Put<T>(Dictionary<Type, Dictionary<string, T>> table, Type type, string name, T value)
    {
        lock (later)
        {
            Settle(type);
            if (!table.TryGetValue(type, out var members))
                table[type] = members = new(StringComparer.Ordinal);
            members[name] = value;
        }
    }

    private bool TryGetMember<T>(
        Dictionary<Type, Dictionary<string, T>> table, Type type, string name, [NotNullWhen(true)] out T? found) where T : class =>
        (found = Find(table, type, type)?.GetValueOrDefault(name)) is not null;
}

public static class BoosterConfig
{
    /// <summary>Remember which types have accessors, for those who look at a running program.</summary>
    public static readonly bool RegisterAllTypes = KXRuntimeOptions.Has("PB_RegisterAllTypes", false) || PlatformAware.IsEditor;
}

/// <summary>Vectors, which carry no marks. Their components are numbered in this order.</summary>
public static class BasicPBBoostUtils
{
    private static readonly Dictionary<Type, MemberInfo[]> members;

    public static readonly (Type Type, string[] Members)[] TypeMembers =
    [
        (typeof(System.Numerics.Vector2), ["X", "Y"]),
        (typeof(System.Numerics.Vector3), ["X", "Y", "Z"]),
        (typeof(System.Numerics.Vector4), ["X", "Y", "Z", "W"]),
        (typeof(Vector2), ["x", "y"]),
        (typeof(Vector2Int), ["x", "y"]),
        (typeof(Vector3), ["x", "y", "z"]),
        (typeof(Vector3Int), ["x", "y", "z"]),
        (typeof(Vector4), ["x", "y", "z", "w"]),
        (typeof(Quaternion), ["x", "y", "z", "w"]),
    ];

    static BasicPBBoostUtils() => members = TypeMembers.ToDictionary(
        static one => one.Type,
        static one => Array.ConvertAll(one.Members, name => (MemberInfo?)one.Type.GetField(name) ?? one.Type.GetProperty(name)!));

    public static Type[] Types => Array.ConvertAll(TypeMembers, static one => one.Type);

    public static bool TryGetAllBoostMembers(Type type, [NotNullWhen(true)] out MemberInfo[]? mis) =>
        members.TryGetValue(type, out mis);
}
