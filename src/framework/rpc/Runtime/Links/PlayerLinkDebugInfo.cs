namespace KXFrameWork.Net;

/// <summary>What a link notes of itself: times, which are UTC and default until they come, and traffic.</summary>
public class PlayerLinkDebugInfo
{
    public object? State { get; set; }

    public DateTime CreatedTime { get; set; }
    public DateTime ConnectTime { get; set; }
    public DateTime ConnectedTime { get; set; }
    public DateTime LastWakeupTime { get; set; }
    public DateTime ExitTime { get; set; }

    /// <summary>Every datagram.</summary>
    public BandWidthUsage RAWSendBandwidth { get; } = new();

    /// <inheritdoc cref="RAWSendBandwidth"/>
    public BandWidthUsage RAWRecvBandwidth { get; } = new();

    /// <summary>The application's messages.</summary>
    public SRDataSizeCounter AppData { get; } = new();

    public DateTime LastAppSendTime { get; set; }

    /// <summary>When anything was last sent or received.</summary>
    public DateTime LastSRTime =>
        RAWSendBandwidth.LastTimeUTC > RAWRecvBandwidth.LastTimeUTC ? RAWSendBandwidth.LastTimeUTC : RAWRecvBandwidth.LastTimeUTC;

    public double RunningSeconds =>
        ConnectTime == default ? 0 : ((ExitTime == default ? DateTime.UtcNow : ExitTime) - ConnectTime).TotalSeconds;

    /// <summary>From the start to the last datagram.</summary>
    public double ActiveSeconds =>
        ConnectTime == default || LastSRTime < ConnectTime ? 0 : (LastSRTime - ConnectTime).TotalSeconds;

    /// <summary>From when the link stood to the last message sent.</summary>
    public double LastAppSendAge =>
        ConnectTime == default || LastAppSendTime == default ? 0 : (LastAppSendTime - ConnectedTime).TotalSeconds;

    /// <summary>The time since the last message sent, -1 before the first.</summary>
    public double FromLastAppSend => LastAppSendTime == default ? -1 : (DateTime.UtcNow - LastAppSendTime).TotalSeconds;
}

/// <summary>The traffic of a link: datagrams (raw) and the application's messages, sizes in bytes.</summary>
public sealed class BasicPlayerLinkSendRecvInfo
{
    public int RawSentCount { get; set; }
    public int RawRecvCount { get; set; }
    public int AppSentCount { get; set; }
    public int AppRecvCount { get; set; }
    public uint RawSentSize { get; set; }
    public uint RawRecvSize { get; set; }
    public int AppSentSize { get; set; }
    public int AppRecvSize { get; set; }
}

/// <summary>Counts items and their bytes, from any thread.</summary>
public sealed class DataSizeCounter
{
    private int count;
    private int size;

    public int Count => Volatile.Read(ref count);
    public int Size => Volatile.Read(ref size);

    /// <summary>Adds an item.</summary>
    public int LastSize
    {
        set
        {
            Interlocked.Add(ref size, value);
            Interlocked.Increment(ref count);
        }
    }
}

public sealed class SRDataSizeCounter
{
    public DataSizeCounter Send { get; set; } = new();
    public DataSizeCounter Recv { get; set; } = new();
}

/// <summary>What a link tells the server about its use. To be set before connecting.</summary>
public interface IHasUsageInfo
{
    /// <summary>"address-port" of the server; the link sets it.</summary>
    string? RemoteURI { get; set; }
    string? UserName { get; set; }
    string? UsageDesc { get; set; }

    /// <summary>Who gets the summary of the run.</summary>
    string? KCPSumUploadHost { get; set; }

    Dictionary<string, string> KVDict { get; }
}

public interface IHasTrashCounter
{
    /// <summary>Datagrams that were thrown away.</summary>
    BandWidthUsage TrashBW { get; }
}
