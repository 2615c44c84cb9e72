using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Getter = System.Func<object, bool, object?>;
using Setter = System.Action<object, object?>;

namespace KXProtoBuf;

/// <summary>
/// The generated accessors of one type model. Without one for a type or a member the serializer works by reflection.
/// It is filled while the model is set up and only read afterwards.
/// </summary>
public sealed class Booster
{
    private readonly HashSet<Type> sealedTypes = [];
    private readonly Dictionary<Type, Func<bool, object>> creators = [];
    private readonly Dictionary<Type, Dictionary<string, Setter>> setters = [];
    private readonly Dictionary<Type, Dictionary<string, Getter>> getters = [];
    private readonly Dictionary<Type, IBoxedCollectionCopy> copyers = [];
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

    /// <summary>Those that it can make.</summary>
    public IEnumerable<Type> Types => creators.Keys;

    /// <summary>Those known to <see cref="RegisterTypeDevOnly"/>.</summary>
    public IReadOnlyList<Type> AllTypes => allTypes;

    /// <param name="fac">
    /// Makes an object. For a struct, true asks for a pooled box (<see cref="IKXBoxed"/>), false for an ordinary one.
    /// </param>
    public void RegisterNew(Type t, Func<bool, object> fac) => creators[t] = fac;

    /// <param name="t">The type of the list, not of its items.</param>
    /// <param name="fac">Gets the capacity.</param>
    public void RegisterListNew(Type t, Func<int, IList> fac) => listCreators[t] = fac;

    /// <param name="setter">
    /// Gets the object, or the pooled box of a struct, and the value. A number may come as <see cref="KXBoxedInt"/> and a
    /// struct in a pooled box: the setter takes it out once.
    /// </param>
    public void RegisterSet(Type type, string propOrField, Setter setter) => Members(setters, type)[propOrField] = setter;

    /// <param name="getter">Gets the object, and whether a struct may be given in a pooled box.</param>
    public void RegisterGet(Type type, string propOrField, Getter getter) => Members(getters, type)[propOrField] = getter;

    /// <summary>For structs that come in pooled boxes.</summary>
    public void Register(Type type, IBoxedCollectionCopy copyer) => copyers[type] = copyer;

    /// <summary>Tells that nothing derives from these types, so that writing needn't look.</summary>
    public void MarkTypesAsSealed(IEnumerable<Type>? types)
    {
        if (types is null)
            return;
        lock (sealedTypes)
            sealedTypes.UnionWith(types);
    }

    public void MarkTypeAsSealed(Type type) => sealedTypes.Add(type);
    public bool IsMarkSealed(Type type) => sealedTypes.Contains(type);

    public bool HasCreator(Type type) => creators.ContainsKey(type);
    public Func<bool, object>? TryGetCreator(Type type) => creators.GetValueOrDefault(type);
    public bool TryGetCreator(Type type, [NotNullWhen(true)] out Func<bool, object>? fac) => creators.TryGetValue(type, out fac);
    public Func<int, IList>? TryGetListCreator(Type type) => listCreators.GetValueOrDefault(type);
    public IBoxedCollectionCopy? TryGetCopyer(Type type) => copyers.GetValueOrDefault(type);

    public bool TryGetSetterDict(Type type, [NotNullWhen(true)] out Dictionary<string, Setter>? ret) =>
        setters.TryGetValue(type, out ret);

    public bool TryGetGetterDict(Type type, [NotNullWhen(true)] out Dictionary<string, Getter>? ret) =>
        getters.TryGetValue(type, out ret);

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

    public void Dump() => Mini.Info(string.Join("\r\n", creators.Keys.Select(static one => one.FullName)));

    private static Dictionary<string, T> Members<T>(Dictionary<Type, Dictionary<string, T>> all, Type type)
    {
        if (!all.TryGetValue(type, out var members))
            all[type] = members = new(StringComparer.Ordinal);
        return members;
    }

    private static bool TryGetMember<T>(
        Dictionary<Type, Dictionary<string, T>> all, Type type, string name, [NotNullWhen(true)] out T? found) where T : class
    {
        found = null;
        return all.TryGetValue(type, out var members) && members.TryGetValue(name, out found);
    }
}
