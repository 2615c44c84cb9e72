namespace KXFrameWork.Net;

/// <summary>Brings to a link what other threads want of it, on request many things at once.</summary>
internal sealed class BatchSendHeler(SwitchQueue<SmartBufferEx<KCPSBState>> queue)
{
    private readonly Lock gate = new();
    private readonly List<SmartBufferEx<KCPSBState>> held = [];
    private bool batchActive;

    /// <summary>While true, buffers wait here.</summary>
    public bool BatchActive
    {
        set
        {
            lock (gate)
            {
                batchActive = value;
                if (!value)
                    Flush(forceAsync: true);
            }
        }
    }

    /// <param name="forceFlush">What waits goes with it.</param>
    /// <returns>False when the link has ended; the buffer is still the caller's then.</returns>
    public bool Send(SmartBufferEx<KCPSBState> sb, bool forceAsync, bool forceFlush)
    {
        lock (gate)
        {
            if (!batchActive)
                return queue.Enqueue(sb, forceAsync);
            if (queue.Closed)
                return false;
            held.Add(sb);
            if (forceFlush)
                Flush(forceAsync);
            return true;
        }
    }

    private void Flush(bool forceAsync)
    {
        if (held.Count > 0 && !queue.EnqueueList(held, forceAsync))
            held.ForEach(KCPClientAbstract.Release);
        held.Clear();
    }
}
