using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace KXFrameWork.SPojo;

/// <summary>
/// Makes objects and lists by type: with the code that the build generated, else with a constructor call that is compiled
/// here, else, where nothing may be compiled, by reflection. It counts which way they went.
/// </summary>
public sealed class SPojoCreator
{
    private enum Way { Booster, Expression, Activator }

    private static readonly Type[] domainOnly = [typeof(SPojoDomain)];

    private static readonly int[] madeByAll = new int[3], madeListsByAll = new int[3];

    private readonly string name;
    private readonly Dictionary<Type, Func<SPojoDomain, Saveable>> registered = [];
    private readonly Dictionary<Type, Func<int, ISList>> registeredLists = [];
    private readonly FastActivatorG activator = new();
    private readonly ConcurrentDictionary<Type, (Way Way, Func<SPojoDomain, Saveable> Make)> known = [];
    private readonly ConcurrentDictionary<Type, Func<int, ISList>> lists = [];
    private readonly ConcurrentDictionary<Type, bool> slow = [];
    private readonly int[] made = new int[3], madeLists = new int[3];

    public SPojoCreator(string name)
    {
        this.name = name;
        KXLoggerHelper.SuccessIf(KXLogManager.NoTouch(DefaultLogger.Booter), "SpojoCreator#{0} [{1}]创建", Seq, name);
    }

    public static SPojoCreator Shared { get; } = new("default");

    /// <summary>What all creators made.</summary>
    public static string SpeedInfoSum => "SPojo创建[{0}超/{1}快/{2}慢] SPojoList创建[{3}超/{4}快/{5}慢]".f(
        madeByAll[0], madeByAll[1], madeByAll[2], madeListsByAll[0], madeListsByAll[1], madeListsByAll[2]);

    public string Name => name;
    public int Seq { get; } = SeqHelper<SPojoCreator>.NextSeq;

    /// <summary>Whether the creator was given ways to make objects, beside those that the build found.</summary>
    public bool HasBooster => registered.Count + registeredLists.Count > 0;

    /// <summary>Types that nothing faster than reflection was found for.</summary>
    public string UnboostedInfo => slow.Keys.Select(static one => one.GetSourceName()).Order(StringComparer.Ordinal).JoinByComma();

    public bool AnyUnboosted => !slow.IsEmpty;

    public string SpeedInfo => "#{6} SPojo创建[{0}超/{1}快/{2}慢] SPojoList创建[{3}超/{4}快/{5}慢]".f(
        made[0], made[1], made[2], madeLists[0], madeLists[1], madeLists[2], name);

    public Saveable Create(Type type, SPojoDomain domain)
    {
        var (way, make) = known.GetOrAdd(type, static (one, self) => self.Choose(one), this);
        made[(int)way]++;
        madeByAll[(int)way]++;
        var pojo = make(domain);
        pojo.Domain = domain;
        return pojo;
    }

    /// <summary>Makes empty lists of a type, with room for so many items.</summary>
    public Func<int, ISList> GetListCreator(Type listType) =>
        lists.GetOrAdd(listType, static (one, self) => self.ChooseList(one), this);

    public void ResetCounters()
    {
        Array.Clear(made);
        Array.Clear(madeLists);
    }

    public static void ResetAllCounters()
    {
        Array.Clear(madeByAll);
        Array.Clear(madeListsByAll);
    }

    public static bool HasNoArgNew(Type type) => type.GetConstructor([]) is not null;
    public static bool HasDomainArgNew(Type type) => type.GetConstructor(domainOnly) is not null;

    // Each type once, before the first object is made.

    public void RegisterBooster(Type type, Func<Saveable> create) => registered.Add(type, _ => create());
    public void RegisterBooster(Type type, Func<SPojoDomain, Saveable> create) => registered.Add(type, create);
    public void RegisterBooster(Type listType, Func<int, ISList> create) => registeredLists.Add(listType, create);

    public override string ToString() => $"SpojoCreator#{Seq} [{name}]";

    private (Way, Func<SPojoDomain, Saveable>) Choose(Type type)
    {
        if (!SPojoConfig.DisableBoost && (registered.GetValueOrDefault(type) ?? SaveableClasses.Find(type)?.Create) is { } generated)
            return (Way.Booster, generated);
        var takesDomain = HasDomainArgNew(type);
        if (!takesDomain && !HasNoArgNew(type))
            throw new AppCodeBugException("上层程序编写错误：{0}没有new()，也没有new(SPojoDomain)".f(type));
        if (!SPojoConfig.CanUseExpression)
        {
            slow[type] = true;
            return (Way.Activator, domain => (Saveable)Activator.CreateInstance(type, takesDomain ? [domain] : [])!);
        }
        var make = activator.GetActivatorByParamTypes(type, takesDomain ? domainOnly : []);
        return (Way.Expression, domain => (Saveable)make([domain]));
    }

    private Func<int, ISList> ChooseList(Type type)
    {
        var (way, make) = !SPojoConfig.DisableBoost && (registeredLists.GetValueOrDefault(type) ?? SaveableClasses.FindList(type)) is { } generated ? (Way.Booster, generated)
            : !SPojoConfig.CanUseExpression ? (Way.Activator, cap => (ISList)Activator.CreateInstance(type, cap)!)
            : (Way.Expression, Compiled(type));
        return cap =>
        {
            madeLists[(int)way]++;
            madeListsByAll[(int)way]++;
            return make(cap);
        };
    }

    private Func<int, ISList> Compiled(Type type)
    {
        var make = activator.GetActivatorByParamTypes(type, typeof(int));
        return cap => (ISList)make([cap]);
    }
}

/// <summary>Says which saveable classes a program has.</summary>
public interface IKnowSavableTypes
{
    IReadOnlyCollection<Type>? SavableTypes { get; }
}

/// <summary>A saveable class as the build saw it, so that nobody has to look at it while the program runs.</summary>
/// <param name="Create">Makes an object; one that takes no domain is put into it afterwards.</param>
/// <param name="Properties">
/// Those of the class itself first, then those of its base, and so on. What can't be an attribute may be missing.
/// </param>
public sealed record SaveableClass(
    Type Type, Func<SPojoDomain, Saveable> Create, SaveableMarks Marks, SaveableProperty[] Properties);

/// <summary>What the build found out about saveable classes. Each library tells of its own when it is loaded.</summary>
public static class SaveableClasses
{
    private static readonly ConcurrentDictionary<Type, SaveableClass> classes = [];
    private static readonly ConcurrentDictionary<Type, Func<int, ISList>> lists = [];

    static SaveableClasses()
    {
        AddList<int>();
        AddList<long>();
        AddList<float>();
        AddList<double>();
        AddList<string>();
    }

    public static void Add(SaveableClass known) => classes[known.Type] = known;

    /// <summary>Says that there are lists of such items.</summary>
    public static void AddList<T>() => lists[typeof(SList<T>)] = static cap => new SList<T>(cap);

    internal static SaveableClass? Find(Type type) => Find(classes, type, type);
    internal static Func<int, ISList>? FindList(Type type) => Find(lists, type, type.GetGenericArguments()[0]);

    internal static (SaveableMarks Marks, IEnumerable<SaveableProperty> Properties) Describe(Type type) =>
        !SPojoConfig.DisableBoost && Find(type) is { } known ? (known.Marks, known.Properties) : (SaveableProperty.MarksOf(type), SaveableProperty.Of(type));

    private static T? Find<T>(ConcurrentDictionary<Type, T> known, Type type, Type owner) where T : class
    {
        // A library that only its names were read from hasn't run anything yet.
        if (!known.ContainsKey(type))
            RuntimeHelpers.RunModuleConstructor(owner.Module.ModuleHandle);
        return known.GetValueOrDefault(type);
    }
}
