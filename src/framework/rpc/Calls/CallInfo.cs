namespace KXFrameWork.Rpc;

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
