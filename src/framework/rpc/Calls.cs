using System.Globalization;
using KXFrameWork.DTO;

namespace KXFrameWork.Rpc;

/// <summary>How a call travels. Calls of one queue run one after the other, those of queue 0 at will.</summary>
public readonly record struct CallDetail(int QueueId)
{
    public const int Queue_Flying = 0;
    public const int Queue_Main = 1;

    /// <summary>For calls that need no order.</summary>
    public static readonly CallDetail Flying = new(Queue_Flying);

    public static readonly CallDetail Main = new(Queue_Main);
}

/// <summary>One call and, when it failed, what went wrong.</summary>
public class CallInfo
{
    public object SyncObj { get; } = new();
    public int QueueId { get; set; }

    /// <summary>Numbers the calls of the queue.</summary>
    public int QueueSeq { get; set; }

    /// <summary>Numbers the calls of the client; -1 for what a server pushes.</summary>
    public int Seq { get; set; }

    /// <summary>The caller's, for logs.</summary>
    public string? Note { get; set; }

    /// <summary>The context that the method is looked for in; null for the default one.</summary>
    public string? Tolvar { get; set; }

    public string Method { get; set; } = "";
    public Type TypeRet { get; set; } = typeof(void);
    public ErrorCode ErrorCode { get; set; } = ErrorCode.NotCalled;
    public Dictionary<string, object?>? ErrorExtra { get; set; }
    public string? ErrorMsg { get; set; }
    public bool Queued { get; set; }

    public override string ToString() =>
        Note.InVisible() ? $"Call#{Seq} Q{QueueId}-{QueueSeq} {Method}" : $"Call#{Seq} {Method}/{Note}";
}

/// <summary>A call with one argument.</summary>
public class CallInfoSimple : CallInfo
{
    public Type? TypeArg { get; set; }
    public object? Ret { get; set; }
    public object? Arg { get; set; }
}

public class CallInfoNoArg : CallInfo
{
    public object? Ret { get; set; }
}

public class CallInfoNoArgVoid : CallInfo;

/// <summary>A call with any number of arguments.</summary>
public class CallInfoComplex : CallInfo
{
    /// <summary>As the method declares them, one for each argument.</summary>
    public Type[]? TypeArgs { get; set; }

    public object? Ret { get; set; }
    public object?[]? Args { get; set; }

    /// <summary>Travel beside the arguments, to be put into the service.</summary>
    public object[]? Members { get; set; }

    public CallInfoComplexS ToStruct() => new()
    {
        Seq = Seq,
        QueueId = QueueId,
        QueueSeq = QueueSeq,
        Tolvar = Tolvar,
        Method = Method,
        TypeRet = TypeRet,
        TypeArgs = TypeArgs,
        Args = Args,
        Members = Members,
    };

    /// <summary>The arguments by their positions, without those that are null.</summary>
    public Dictionary<string, string> CreateArgsJson()
    {
        if (Args is not { Length: > 0 } args)
            return Mini.EmptyStrDict;
        var texts = new Dictionary<string, string>(args.Length);
        for (var i = 0; i < args.Length; i++)
            if (args[i] is { } arg)
                texts.Add(i.ToString(CultureInfo.InvariantCulture), KXJsonFacade.ToJson(arg));
        return texts;
    }
}

public class CallInfoComplexVoid : CallInfoComplex;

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

/// <summary>A call as texts: to look at, to record and to send again.</summary>
public sealed class CallInfoReadable : ICanBePooled
{
    public int Seq { get; set; }
    public int QueueId { get; set; }
    public int QueueSeq { get; set; }

    /// <summary>The application's own.</summary>
    public string? AppData { get; set; }

    public string? Tolvar { get; set; }
    public string Method { get; set; } = "";
    public string RetType { get; set; } = "";

    // The name of a type, then the value as JSON, and so on.

    public string[]? TypeArgPairs { get; set; }
    public string[]? TypeMemberPairs { get; set; }

    /// <summary>Whether it is the same call, on whatever queue.</summary>
    public bool EqualsG(CallInfoReadable? other) =>
        other is not null
        && (Seq, AppData, Tolvar, Method, RetType) == (other.Seq, other.AppData, other.Tolvar, other.Method, other.RetType)
        && TypeArgPairs.AsSpan().SequenceEqual(other.TypeArgPairs)
        && TypeMemberPairs.AsSpan().SequenceEqual(other.TypeMemberPairs);

    public void ResetBeforeReturnToPool()
    {
        Seq = 0;
        AppData = Tolvar = null;
        Method = RetType = "";
        TypeArgPairs = TypeMemberPairs = null;
    }
}

/// <summary>Where a call is written in readable form while it is packed.</summary>
/// <param name="sw">Gets it as YAML.</param>
/// <param name="inArray">As an item of a list, so that the writer can take many calls.</param>
/// <param name="needCallInfoReadable">Keeps it in <see cref="Cir"/>.</param>
/// <param name="needString">Keeps its YAML in <see cref="Yaml"/>.</param>
/// <param name="yamlInArray">That, too, as an item of a list.</param>
public sealed class CallInfoReadableConfig(
    TextWriter? sw, bool inArray, bool needCallInfoReadable, bool needString, bool yamlInArray)
{
    public CallInfoReadableConfig(TextWriter sw) : this(sw, true, false, false, false) { }

    public TextWriter? SW => sw;
    public bool InArray => inArray;
    public bool NeedCallInfoReadable => needCallInfoReadable;
    public bool NeedString => needString;
    public bool YamlInArray => yamlInArray;

    public string? Yaml { get; set; }
    public CallInfoReadable? Cir { get; set; }

    /// <summary>The call, from its YAML if there is nothing else.</summary>
    public CallInfoReadable? SmartCir =>
        Cir ?? (Yaml is null ? null : YamlInArray ? YamlTool.FromYaml<CallInfoReadable[]>(Yaml)![0] : YamlTool.FromYaml<CallInfoReadable>(Yaml));

    public static CallInfoReadableConfig SWInArrayOnly(TextWriter sw) => new(sw);
    public static CallInfoReadableConfig SingleYaml() => new(null, false, false, true, false);
    public static CallInfoReadableConfig YamlItem() => new(null, false, false, true, true);
    public static CallInfoReadableConfig CirOnly() => new(null, false, true, false, false);
}
