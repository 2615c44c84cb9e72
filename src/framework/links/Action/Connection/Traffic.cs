namespace KXFrameWork.Scut;

/// <summary>Counts what a connection sends and gets, and what all do together.</summary>
internal sealed class Traffic
{
    private const int MostSamples = 1024;

    private static readonly Traffic all = new();

    private readonly Queue<int> roundTrips = [];
    private int sendCount, recvCount;
    private long sendSize, recvSize;

    public static Traffic All => all;

    public int SendCount => sendCount;
    public int RecvCount => recvCount;
    public ulong SendSize => (ulong)Volatile.Read(ref sendSize);
    public ulong RecvSize => (ulong)Volatile.Read(ref recvSize);

    /// <summary>The round trips of the latest heartbeats, in milliseconds.</summary>
    public List<int> RoundTrips
    {
        get
        {
            lock (roundTrips)
                return [.. roundTrips];
        }
    }

    public void Send(int size)
    {
        Interlocked.Increment(ref sendCount);
        Interlocked.Add(ref sendSize, size);
        if (this != all)
            all.Send(size);
    }

    public void Receive()
    {
        Interlocked.Increment(ref recvCount);
        if (this != all)
            all.Receive();
    }

    public void ReceiveBytes(int size)
    {
        Interlocked.Add(ref recvSize, size);
        if (this != all)
            all.ReceiveBytes(size);
    }

    public void RoundTrip(int milliseconds)
    {
        lock (roundTrips)
        {
            if (roundTrips.Count == MostSamples)
                roundTrips.Dequeue();
            roundTrips.Enqueue(milliseconds);
        }
    }
}
