using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace KXFrameWork.SPojo;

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
