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
