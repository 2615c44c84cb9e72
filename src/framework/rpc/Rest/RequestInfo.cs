using KXProtoBuf;

namespace KXFrameWork.WebHost;

/// <summary>A call from a developer's tool.</summary>
[ProtoContract]
public class RequestInfo
{
    [ProtoMember(1)] public string? MethodName { get; set; }

    // Types by name.

    [ProtoMember(2)] public string? OutputTypeString { get; set; }
    [ProtoMember(3)] public string[]? ArgTypeStrings { get; set; }

    /// <summary>A message for each type.</summary>
    [ProtoMember(4)] public byte[][]? ArgValues { get; set; }

    public Type OutputType => Load(OutputTypeString!);
    public Type[] ArgTypes => Array.ConvertAll(ArgTypeStrings ?? [], Load);

    public object?[] Args
    {
        get
        {
            var (types, values) = (ArgTypes, ArgValues ?? []);
            if (ArgTypeStrings is null)
                return [];
            Mini.ThrowIfFalse(types.Length == values.Length, "MW编程错误 ArgTypeStrings.Length != ArgValues.Length");
            return [.. types.Zip(values, static (type, value) => DirectProtoBufTools.Deserialize(value, type))];
        }
    }

    public string Sig => $"{OutputTypeString} {MethodName}({ArgTypeStrings.JoinByComma()})";

    private static Type Load(string name) =>
        DorrinContext.Default.LoadTypeCached(name) ?? throw new TypeLoadException("找不到类型[" + name + "]");
}
