using KXFrameWork.DTO;

namespace KXFrameWork.Rpc;

/// <summary>A call on its way to the wire. It looks at its arguments where they are.</summary>
public readonly ref struct CallInfoComplexS
{
    public int Seq { get; init; }
    public int QueueId { get; init; }
    public int QueueSeq { get; init; }
    public string? Tolvar { get; init; }
    public required string Method { get; init; }
    public required Type TypeRet { get; init; }
    public ReadOnlySpan<Type> TypeArgs { get; init; }
    public ReadOnlySpan<object?> Args { get; init; }
    public ReadOnlySpan<object?> Members { get; init; }

    public static CallInfoComplexS Create(DorrinContext mc, CallInfoReadable cir)
    {
        var (types, args) = FromPairs(mc, cir.TypeArgPairs);
        return new()
        {
            Seq = cir.Seq,
            QueueId = cir.QueueId,
            QueueSeq = cir.QueueSeq,
            Tolvar = cir.Tolvar,
            Method = cir.Method,
            TypeRet = Load(mc, cir.RetType),
            TypeArgs = types,
            Args = args,
            Members = FromPairs(mc, cir.TypeMemberPairs).Values,
        };
    }

    public RpcCallAdvInfo GetAdvInfo() => new() { CallSeq = Seq, QueueId = QueueId, QueueSeq = QueueSeq };

    public CallInfoReadable Fill(CallInfoReadable cir)
    {
        (cir.Seq, cir.QueueId, cir.QueueSeq, cir.Tolvar, cir.Method) = (Seq, QueueId, QueueSeq, Tolvar, Method);
        cir.RetType = TypeRet.ToString();
        cir.TypeArgPairs = new string[Args.Length * 2];
        for (var i = 0; i < Args.Length; i++)
            (cir.TypeArgPairs[2 * i], cir.TypeArgPairs[2 * i + 1]) = (TypeArgs[i].ToString(), KXJsonFacade.ToJson(Args[i]));
        cir.TypeMemberPairs = new string[Members.Length * 2];
        for (var i = 0; i < Members.Length; i++)
            (cir.TypeMemberPairs[2 * i], cir.TypeMemberPairs[2 * i + 1]) = (Members[i]!.GetType().ToString(), KXJsonFacade.ToJson(Members[i]));
        return cir;
    }

    private static (Type[] Types, object?[] Values) FromPairs(DorrinContext mc, string[]? pairs)
    {
        var count = (pairs?.Length ?? 0) / 2;
        var (types, values) = (new Type[count], new object?[count]);
        for (var i = 0; i < count; i++)
        {
            types[i] = Load(mc, pairs![2 * i]);
            values[i] = KXJsonFacade.FromJson(pairs[2 * i + 1], types[i]);
        }
        return (types, values);
    }

    private static Type Load(DorrinContext mc, string name) =>
        mc.LoadTypeCached(name) ?? throw new TypeLoadException("无法加载类型[" + name + "]");
}
