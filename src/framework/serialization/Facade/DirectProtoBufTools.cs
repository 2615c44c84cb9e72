namespace KXProtoBuf;

/// <summary>
/// Turns objects into messages and back, with the default model. Calls wait while the serializer warms up.
/// Those with <c>orgPBLib</c> use <see cref="IOrgProtobuf"/> if it is true and the program has bound one.
/// </summary>
public static partial class DirectProtoBufTools
{
    private const int StartCapacity = 128;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("ProtoBuf");

    public static T? DeepClone<T>(T? obj, bool orgPBLib = false)
    {
        CheckWarmUp(obj?.GetType() ?? typeof(T));
        return Other(orgPBLib) is { } other ? other.DeepClone(obj) : Serializer.DeepClone(obj);
    }

    /// <summary>
    /// Tells a model about types that carry no marks: vectors, and those of <see cref="IProtoBufTypesUserDefined"/>. The
    /// default model knows them from the start.
    /// </summary>
    public static void AddUserDefinedTypes(RuntimeTypeModel model)
    {
        foreach (var (type, members) in BasicPBBoostUtils.TypeMembers.Concat(Solo<IProtoBufTypesUserDefined>.One?.UserDefines ?? []))
            AddType(model, type, members);
    }

    /// <summary>Numbers the members in this order, from 1 or behind those that the type has.</summary>
    public static void AddType(RuntimeTypeModel model, Type type, string[] members)
    {
        if (type.IsDefined(typeof(ProtoContractAttribute), inherit: false))
            throw new InvalidOperationException("上层程序编写错误：[" + type.GetSourceName() + "没有必要AddType]");
        model[type].Add(members);
    }

    private static IOrgProtobuf? Other(bool orgPBLib) => orgPBLib ? Solo<IOrgProtobuf>.One : null;
}
