namespace KXFrameWork.Rpc;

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
