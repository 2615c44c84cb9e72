using System.Reflection;

namespace KXProtoBuf;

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
