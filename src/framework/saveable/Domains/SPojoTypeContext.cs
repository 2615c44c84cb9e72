using System.Collections.Concurrent;

namespace KXFrameWork.SPojo;

/// <summary>What domains know of classes: their attributes, how to make objects, and which type a name means.</summary>
public sealed class SPojoTypeContext
{
    private static readonly Lazy<SPojoTypeContext> shared = new(static () => new(
        Solo<IDorrin>.I ?? throw new AppCodeBugException("程序编写错误：没有注册 [IDorrin]"),
        Solo<IKnowSavableRootTypes>.I, SPojoCreator.Shared));

    private readonly KXConvertorCache<Type, AttrTypeTable> types = new(SPojoConfig.SPojoTypeCount);
    private readonly ConcurrentDictionary<Type, string> familyNames = [];
    private readonly Func<Type, AttrTypeTable> build;

    public SPojoTypeContext(IDorrin dorrin, IKnowSavableRootTypes? rootTypes, SPojoCreator creator)
    {
        (Dorrin, KnowSavableRootTypes, Creator) = (dorrin, rootTypes, creator);
        build = type => new AttrTypeBuilder(this, type).Build();
        DummyDomain = new(DomainRights.Dummy, this, "Dummy");
    }

    public static SPojoTypeContext Shared => shared.Value;

    /// <inheritdoc cref="DummyDomain"/>
    public static SPojoDomain SharedDummyDomain => Shared.DummyDomain;

    public string Name => Dorrin.Name;
    public IDorrin Dorrin { get; }
    public IKnowSavableRootTypes? KnowSavableRootTypes { get; }
    public SPojoCreator Creator { get; }

    /// <summary>For objects that belong to nobody's data. Threads may use it at once, each with its own objects.</summary>
    public SPojoDomain DummyDomain { get; }

    /// <summary>The tables of all classes that were used.</summary>
    public IReadOnlyDictionary<Type, AttrTypeTable> AllTypes => types.DictDbgOnly;

    /// <inheritdoc cref="AllTypes"/>
    public static IReadOnlyDictionary<Type, AttrTypeTable> SharedAttrTypeDictDictDbgOnly => Shared.AllTypes;

    /// <summary>What <see cref="FamilyNameOf"/> found so far.</summary>
    public IReadOnlyDictionary<Type, string> FamilyTypeDict => familyNames;

    public AttrTypeTable TypesOf(Type type) => types.GetOrAdd(type, build);

    /// <summary>The name that all classes of a family share in saved data.</summary>
    public string FamilyNameOf(Type type) => familyNames.GetOrAdd(
        type, static one => Saveable.ToStringCached(one.GetTopOfOrSelf(typeof(ISaveAsFamily))));

    /// <summary>
    /// The saveable class that a name in saved data means; a family may be called by an abstract one. Any other type is refused: the
    /// name comes from outside.
    /// </summary>
    internal Type LoadType(string name) =>
        Dorrin.LoadTypeCached(name) is { } type && typeof(Saveable).IsAssignableFrom(type)
            ? type
            : throw new Exception("不支持[" + name + "]");
}

/// <summary>Says which classes are roots, for programs that want that checked.</summary>
public interface IKnowSavableRootTypes
{
    /// <summary>Null checks nothing.</summary>
    IReadOnlyCollection<Type>? SavableRootTypes { get; }
}

/// <summary>
/// Marks the base of classes whose objects may stand for each other: they are numbered together, and each remembers its class.
/// </summary>
public interface ISaveAsFamily;

/// <summary>The class that stands for a whole family; any other class stands for itself.</summary>
public static class FamilyTypeUtils
{
    public static Type ToFamilyTypeCached(Type type, SPojoTypeContext context) => context.LoadType(context.FamilyNameOf(type));

    public static Type ToFamilyTypeCached(string typeName, SPojoTypeContext context) => ToFamilyTypeCached(context.LoadType(typeName), context);

    public static string ToFamilyTypeStringCached(Type type, SPojoTypeContext context) => context.FamilyNameOf(type);
}
