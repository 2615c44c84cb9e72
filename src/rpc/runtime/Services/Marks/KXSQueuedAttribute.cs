namespace KXFrameWork.Common;

/// <summary>Calls arrive in order, through one of the caller's queues. A method's own mark beats that of its class.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public class KXSQueuedAttribute : Attribute
{
    /// <param name="queueId">1 to 7, or 0 for none.</param>
    public KXSQueuedAttribute(int queueId = 1)
    {
        if (queueId is < 0 or > 7)
            throw new Exception("queueId [0,7]");
        QueueId = queueId;
    }

    public int QueueId { get; }
}
