namespace KXFrameWork.Net;

// For owners that would send more than the link takes: they can wait until some of it has left. From any thread.
partial class KCPLib
{
    private int queuedSize;

    /// <summary>With the size of each segment that has arrived, on the thread that runs the engine.</summary>
    public event Action<int>? OnDataRemovedFromSndBuf;

    /// <summary>Bytes of messages that haven't left yet.</summary>
    public int SndQueueDataSize => Volatile.Read(ref queuedSize);

    /// <summary>Below it the queue is low.</summary>
    public int SndQueueLowEventThreshold { get; set; } = int.MinValue;

    /// <summary>Given while the queue is low, each time that it becomes shorter, and at the end.</summary>
    public AsyncAutoResetEvent SndQueueLowEvent { get; } = new(false);

    /// <summary>The best size for messages of which there are many: they fill their last segment.</summary>
    public int GoodStreamBatchSize => KCPGlobalOptions.MaxAppSendSize / MSS * MSS - DataPackUtils.APP_DATA_OFFSET;

    private void LeftQueue(Segment segment)
    {
        if (Interlocked.Add(ref queuedSize, -segment.Length) < SndQueueLowEventThreshold)
            SndQueueLowEvent.Set(forceContinueAsync: true);
    }
}
