using System.Reflection;

namespace KXProtoBuf;

/// <summary>Writes classes of accessors, one for each model of the program, and makes filled objects to try them with.</summary>
public sealed partial class SerHelper(ISerHelperArgs args)
{
    public static readonly IKXLogger SerHelperLogger = KXLogManager.GetLogger("SerHelper");

    /// <summary>Structs that need ordinary boxes, for one reason or another.</summary>
    private readonly HashSet<Type> ignoredStructsForBox = [typeof(DateTime)];

    public ISerHelperArgs Args => args;

    /// <summary>The order of the types in the class; those of other namespaces follow. Within one the name decides.</summary>
    public IReadOnlyList<string> Namespaces { get; init; } = [];

    /// <summary>Numbers for the pools of boxes, which they bear in logs.</summary>
    public IEnumerable<int> BoxNumbers { get; init; } = Enumerable.Range(0, int.MaxValue);

    /// <param name="furtherTypes">Come in addition to those that the arguments find in the modules.</param>
    /// <param name="extraRegistration">Source for the beginning of the class's registration.</param>
    public string GenBoostCode(
        IEnumerable<Assembly> modules, Predicate<Type>? predicate = null, IEnumerable<Type>? furtherTypes = null,
        string? extraRegistration = null) =>
        GenBoostCode(modules.SelectMany(one => args.GetAllBoostTypes(one, predicate)).Concat(furtherTypes ?? []), extraRegistration);

    /// <inheritdoc cref="GenBoostCode(IEnumerable{Assembly}, Predicate{Type}?, IEnumerable{Type}?, string?)"/>
    public string GenBoostCode(IEnumerable<Type> types, string? extraRegistration = null)
    {
        Type[] sorted =
        [
            .. types.Concat(BasicPBBoostUtils.Types).Distinct().OrderBy(PlaceOf).ThenBy(static one => one.FullName, StringComparer.Ordinal),
        ];
        var boxes = sorted.Where(one => IsStruct(one) && one.IsFullyPublic() && CanStructBeBoosted(one))
            .Zip(BoxNumbers).ToDictionary(static one => one.First, static one => one.Second);
        return new AccessorSource(this, sorted, boxes).Write(extraRegistration);
    }

    /// <summary>A struct fills its pooled box member by member, so all of them have to be writable.</summary>
    public bool CanStructBeBoosted(Type type)
    {
        if (!type.IsValueType)
            return true;
        if (ignoredStructsForBox.Contains(type))
            return false;
        var obstacle = args.GetAllBoostMembers(type)
            .Find(one => !AccessorMember.IsSettable(one) || ignoredStructsForBox.Contains(AccessorMember.TypeOf(one)));
        if (obstacle is null)
            return true;
        ignoredStructsForBox.Add(type);
        Mini.Warn("[{0}] 无法被Boost，忽略. [{1}]是只读或者不支持的类型", type, obstacle.Name);
        return false;
    }

    /// <summary>Lists and arrays that can't hold the nothing that they may contain.</summary>
    public static bool CannotBeDeseredDueToPBOrgBug(Type type) =>
        IsNullableCollection(type, out var value) && (value.IsEnum || value.IsPrimitive);

    public static bool IsNullableCollection(Type type) => IsNullableCollection(type, out _);

    /// <summary>Anybody can make one, without arguments.</summary>
    public static bool CanBeNewed(Type type) => !type.IsGenericType && IsCreatable(type) && !type.IsValueType;

    /// <summary>The types from which none of the others derives.</summary>
    public static HashSet<Type> GetSealed(IReadOnlyCollection<Type> types)
    {
        var leaves = types.Where(static one => one is { IsAbstract: false, IsGenericType: false, IsPrimitive: false } && one.IsFullyPublic())
            .ToHashSet();
        leaves.ExceptWith(types.SelectMany(ReflectionHelpers.GetParentTypes));
        return leaves;
    }

    internal bool IsIgnoredForBox(Type type) => ignoredStructsForBox.Contains(type) || Nullable.GetUnderlyingType(type) is not null;

    /// <summary>Including generic types, such as dictionaries.</summary>
    internal static bool IsCreatable(Type type) =>
        type.IsValueType || !type.IsAbstract && type.IsVisible && type.GetConstructor([]) is { } constructor && !NeedsMembers(type, constructor);

    internal static bool IsStruct(Type type) => type is { IsValueType: true, IsEnum: false, IsPrimitive: false };

    internal static Type? GetItemType(Type type) =>
        type.IsArray ? type.GetElementType() : type.TryGetListMemberType(out var item) ? item : null;

    private static bool IsNullableCollection(Type type, out Type value)
    {
        var found = GetItemType(type) is { } item ? Nullable.GetUnderlyingType(item) : null;
        value = found ?? type;
        return found is not null;
    }

    /// <summary>The compiler asks for members that are required.</summary>
    private static bool NeedsMembers(Type type, ConstructorInfo constructor) =>
        type.IsDefined(typeof(System.Runtime.CompilerServices.RequiredMemberAttribute))
        && !constructor.IsDefined(typeof(System.Diagnostics.CodeAnalysis.SetsRequiredMembersAttribute));

    private int PlaceOf(Type type)
    {
        for (var i = 0; i < Namespaces.Count; i++)
            if (Namespaces[i] == type.Namespace)
                return i;
        return Namespaces.Count;
    }
}
