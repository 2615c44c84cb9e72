using System.Diagnostics;

namespace KXFrameWork.Net;

/// <summary>Brings everything that happens to a link from any thread to the one that runs it.</summary>
internal sealed class LinkInbox
{
    private readonly Lock gate = new();
    private readonly Queue<(LinkItemKind, SmartBuffer?, long)> items = new();
    private readonly Queue<SmartBuffer> held = new();
    private readonly SemaphoreSlim filled = new(0);
    private bool suspended, closed;

    /// <summary>While true, messages wait here.</summary>
    public bool Suspended
    {
        set
        {
            lock (gate)
            {
                suspended = value;
                if (!suspended)
                    Release();
            }
            Wake();
        }
    }

    /// <param name="buffer">Belongs to the inbox from now on, whatever the answer.</param>
    /// <returns>False when the link has ended.</returns>
    public bool Post(LinkItemKind kind, SmartBuffer? buffer = null)
    {
        lock (gate)
        {
            if (closed)
            {
                buffer?.Dispose();
                return false;
            }
            if (kind == LinkItemKind.Message && suspended)
            {
                held.Enqueue(buffer!);
                return true;
            }
            // Messages that were sent before a close still go.
            if (kind is LinkItemKind.Close)
                Release();
            items.Enqueue((kind, buffer, Stopwatch.GetTimestamp()));
        }
        Wake();
        return true;
    }

    /// <summary>Ends when something came, or after that time.</summary>
    public Task Wait(int milliseconds) => filled.WaitAsync(milliseconds);

    /// <param name="arrived">On the platform's stopwatch.</param>
    public bool TryTake(out LinkItemKind kind, out SmartBuffer? buffer, out long arrived)
    {
        lock (gate)
        {
            var any = items.TryDequeue(out var item);
            (kind, buffer, arrived) = item;
            return any;
        }
    }

    public void Close()
    {
        lock (gate)
        {
            closed = true;
            Release();
            while (items.TryDequeue(out var item))
                item.Item2?.Dispose();
        }
    }

    /// <summary>Once is enough for all that lies here: the reader takes everything.</summary>
    private void Wake()
    {
        if (filled.CurrentCount == 0)
            filled.Release();
    }

    private void Release()
    {
        while (held.TryDequeue(out var message))
            items.Enqueue((LinkItemKind.Message, message, 0));
    }
}
