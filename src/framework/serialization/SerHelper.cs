using System.Collections;
using System.Reflection;

namespace KXProtoBuf;

/// <summary>Writes classes of accessors, one for each model of the program, and makes filled objects to try them with.</summary>
public sealed class SerHelper(ISerHelperArgs args)
{
    private const int MaxNumber = 999_999;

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

    /// <summary>An object whose members have values, and theirs in turn. Null for a type that there are no objects of.</summary>
    /// <param name="userCreator">May give a value for a member; null leaves it to the helper.</param>
    /// <param name="noDeep">Members stay as the constructor leaves them.</param>
    public object? DeepCreate(Type type, Func<MemberInfo, object?>? userCreator = null, bool noDeep = false) =>
        Create(type, userCreator, noDeep, []);

    /// <param name="path">The types around this value, none of which begins again inside it.</param>
    private object? Create(Type type, Func<MemberInfo, object?>? userCreator, bool noDeep, HashSet<Type> path)
    {
        if (type.ContainsGenericParameters || type.IsAbstract || type.IsDefined(typeof(KXNoDeepCreateAttribute)))
        {
            SerHelperLogger.WarnOnce("跳过[" + type.GetSourceName() + "]");
            return null;
        }
        if (CannotBeDeseredDueToPBOrgBug(type))
        {
            SerHelperLogger.ErrorOnce("无法被PB使用(PBBUG)：[" + type.GetSourceName() + "]");
            return null;
        }
        if (Nullable.GetUnderlyingType(type) is { } value)
            return Create(value, userCreator, noDeep, path);
        if (type == typeof(string))
            return "FAKE" + Random.Shared.Next(1, MaxNumber);
        if (type.IsPrimitive)
            return CreateNumber(type);
        if (!path.Add(type))
            return null;
        var made = GetItemType(type) is { } itemType ? CreateList(type, itemType)
            : typeof(IDictionary).IsAssignableFrom(type) && type.IsGenericType ? CreateDictionary(type)
            : Fill(Activator.CreateInstance(type)!);
        path.Remove(type);
        return made;

        object CreateList(Type listType, Type item)
        {
            object[] items = [.. new[] { Create(item, userCreator, noDeep, path), Create(item, userCreator, noDeep, path) }.OfType<object>()];
            if (!listType.IsArray)
            {
                var list = (IList)Activator.CreateInstance(listType)!;
                foreach (var one in items)
                    list.Add(one);
                return list;
            }
            var array = Array.CreateInstance(item, items.Length);
            items.CopyTo(array, 0);
            return array;
        }

        object CreateDictionary(Type dictionaryType)
        {
            var dictionary = (IDictionary)Activator.CreateInstance(dictionaryType)!;
            var types = dictionaryType.GetGenericArguments();
            if (Create(types[0], userCreator, noDeep, path) is { } key && Create(types[1], userCreator, noDeep, path) is { } content)
                dictionary.Add(key, content);
            return dictionary;
        }

        object Fill(object owner)
        {
            foreach (var member in noDeep ? [] : args.GetAllBoostMembers(type))
            {
                if (!IsWritable(member) || member.IsDefined(typeof(KXNoDeepCreateAttribute)))
                    continue;
                var content = userCreator?.Invoke(member) ?? Create(AccessorMember.TypeOf(member), userCreator, noDeep, path);
                if (content is null)
                    continue;
                if (member is FieldInfo field)
                    field.SetValue(owner, content);
                else
                    ((PropertyInfo)member).SetValue(owner, content);
            }
            return owner;
        }
    }

    /// <summary>By reflection, which hidden setters don't hinder.</summary>
    private static bool IsWritable(MemberInfo member) => member is FieldInfo { IsInitOnly: false } or PropertyInfo { CanWrite: true };

    private static object CreateNumber(Type type)
    {
        var random = Random.Shared;
        var number = random.Next(1, MaxNumber);
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => true,
            TypeCode.Char => (char)random.Next(1, 254),
            TypeCode.Single => random.NextSingle(),
            TypeCode.Double => random.NextDouble(),
            TypeCode.Byte => unchecked((byte)number),
            TypeCode.SByte => unchecked((sbyte)number),
            TypeCode.Int16 => unchecked((short)number),
            TypeCode.UInt16 => unchecked((ushort)number),
            TypeCode.Object => Activator.CreateInstance(type)!,
            var code => Convert.ChangeType(number, code, System.Globalization.CultureInfo.InvariantCulture),
        };
    }
}

/// <summary>What a class of generated accessors is made of.</summary>
public interface ISerHelperArgs
{
    /// <summary>The class tells the model which types have no derived ones.</summary>
    bool GenManulSealType { get; }

    HashSet<Type> GetAllBoostTypes(Assembly assembly, Predicate<Type>? predict);

    /// <summary>The fields and properties that the model reads and writes.</summary>
    List<MemberInfo> GetAllBoostMembers(Type type);

    /// <summary>The line that declares the class.</summary>
    string ClassTitle { get; }

    /// <summary>The class has samples of its types.</summary>
    bool GenWarmUp { get; }

    /// <summary>A service with further samples.</summary>
    string? ExtraWarmupObjectsInterface { get; }
}

/// <summary>For the accessors of messages.</summary>
public sealed class PBSerHelperArgs : KXSingleton<PBSerHelperArgs>, ISerHelperArgs
{
    public bool GenManulSealType => false;
    public bool GenWarmUp => true;
    public string ExtraWarmupObjectsInterface => "IExtraObjectsToWarmUpPBDefault";
    public string ClassTitle => "public class DefaultProtoBufBoost_AutoGen : IDefaultProtobufBooster";

    public HashSet<Type> GetAllBoostTypes(Assembly assembly, Predicate<Type>? predict) =>
    [
        .. assembly.SafeGetTypes()
            .Where(one => one.IsDefined(typeof(ProtoContractAttribute), inherit: false) && (predict?.Invoke(one) ?? true)),
    ];

    public List<MemberInfo> GetAllBoostMembers(Type type) => GetAllBoostMembersEx(type);

    /// <summary>Fields before properties, and a type's own before those of its base, which an object of the type has as well.</summary>
    public static List<MemberInfo> GetAllBoostMembersEx(Type type)
    {
        if (BasicPBBoostUtils.TryGetAllBoostMembers(type, out var known))
            return [.. known];
        const BindingFlags visible = BindingFlags.Instance | BindingFlags.Public;
        var isImplicit = type.GetCustomAttribute<ProtoContractAttribute>(inherit: false) is { ImplicitFields: not ImplicitFields.None };
        return
        [
            .. type.GetFields(visible).Concat<MemberInfo>(type.GetProperties(visible))
                .Where(one => one.IsDefined(typeof(ProtoMemberAttribute)) || isImplicit && ContractMarks.IsImplicitlyPublic(one)),
        ];
    }
}

/// <summary>Expressions for the values that warm the serializer up.</summary>
internal static class SampleSource
{
    /// <summary>Null for a type that generated code can't make.</summary>
    public static string? TryWrite(Type type)
    {
        var name = SourceName.Of(type);
        if (type == typeof(string))
            return "\"FAKE\"";
        if (type == typeof(byte[][]))
            return "new byte[][] { new byte[] { 1 } }";
        if (type.IsPrimitive)
            return $"({name}){WriteNumber(type)}";
        if (Nullable.GetUnderlyingType(type) is { } value)
            return TryWrite(value);
        if (type.IsArray)
            return $"new {name} {{ {WriteIfNewed(type.GetElementType()!)} }}";
        if (!SerHelper.IsCreatable(type))
            return null;
        if (type.TryGetListMemberType(out var item))
            return $"new {name} {{ {WriteIfNewed(item)} }}";
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>)
            && Array.TrueForAll(type.GetGenericArguments(), SerHelper.CanBeNewed))
            return $"new {name} {{ {{ {string.Join(", ", type.GetGenericArguments().Select(TryWrite))} }} }}";
        return $"new {name}()";
    }

    private static string? WriteIfNewed(Type type) => SerHelper.CanBeNewed(type) ? TryWrite(type) : null;

    private static string WriteNumber(Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Boolean => "true",
        TypeCode.Char => "'a'",
        TypeCode.Single or TypeCode.Double => "99.99",
        TypeCode.Object => throw new NotSupportedException("MW程序编写错误：不支持[" + type + "]"),
        _ => "99",
    };
}
