namespace KXFrameWork.Net;

// For owners that would send more than the link takes: they can wait until some of it has left. From any thread.
partial class KCPLib
{
    /// <summary>With the size of each segment that has arrived, on the thread that runs the engine.</summary>
    public event Action<int>? OnDataRemovedFromSndBuf;

    /// <summary>Below it the queue is low, in bytes.</summary>
    public int SndQueueLowEventThreshold { get; set; } = int.MinValue;

    // Given each time that the queue becomes shorter while it is low, and at the end. One thread waits for the first.
    public AutoResetEvent SndQueueLowEvent { get; } = new(false);
    public AsyncAutoResetEvent SndQueueLowEventAsync { get; } = new(false);

    // Given each time that the queue becomes shorter, when somebody wants them, and at the end.
    public AutoResetEvent SndQueueShortened { get; } = new(false);
    public AsyncAutoResetEvent SndQueueShortenedAsync { get; } = new(false);
    public bool EnableSndQueueShortenedEvent { get; set; }
    public bool EnableSndQueueShortenedEventAsync { get; set; }

    /// <summary>The best size for messages of which there are many: they fill their last segment.</summary>
    public int GoodStreamBatchSize => KCPGlobalOptions.MaxAppSendSize / MSS * MSS - DataPackUtils.KCPUPDATA_PACK_ADDED_SIZE;

    private void OnSndQueueShorteded()
    {
        if (EnableSndQueueShortenedEvent)
            SndQueueShortened.Set();
        if (EnableSndQueueShortenedEventAsync)
            SndQueueShortenedAsync.Set(forceContinueAsync: true);
        if (SndQueueDataSize >= SndQueueLowEventThreshold)
            return;
        SndQueueLowEvent.Set();
        SndQueueLowEventAsync.Set(forceContinueAsync: true);
    }

    /// <summary>Nobody should wait for an engine that is gone, so the events stay.</summary>
    private void WakeSenders()
    {
        SndQueueLowEvent.Set();
        SndQueueShortened.Set();
        SndQueueLowEventAsync.Set(forceContinueAsync: true);
        SndQueueShortenedAsync.Set(forceContinueAsync: true);
    }
}
