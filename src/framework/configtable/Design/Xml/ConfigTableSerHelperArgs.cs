using System.Reflection;
using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

/// <summary>For the accessors of rows.</summary>
public class ConfigTableSerHelperArgs : ISerHelperArgs
{
    public virtual bool GenManulSealType => true;
    public virtual bool GenWarmUp => false;
    public virtual string ExtraWarmupObjectsInterface => "IExtraObjectsToWarmUpPBCT";
    public virtual string ClassTitle => "public class CTProtoBufBoost_AutoGen : ICTProtobufBooster";

    public virtual HashSet<Type> GetAllBoostTypes(Assembly assembly, Predicate<Type>? predict) =>
        XMLReflectionExt.GetAllXMLTypes(assembly, predict);

    /// <summary>Files of rows also contain messages, which have their own marks.</summary>
    public virtual List<MemberInfo> GetAllBoostMembers(Type type) => BasicPBBoostUtils.TryGetAllBoostMembers(type, out _) || type.IsDefined(typeof(ProtoContractAttribute))
        ? PBSerHelperArgs.GetAllBoostMembersEx(type)
        :
        [
            .. XMLReflectionExt.GetXMLMembersCached(type).AllMembers
                .Where(static member => !member.IsDefined(typeof(KXNoProtoMemberAttribute))),
            .. type.GetAllMembersOfAttr(typeof(KXProtoMemberAttribute)),
        ];
}
