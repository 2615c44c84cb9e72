using System.Globalization;

namespace KXFrameWork.Rpc;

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
