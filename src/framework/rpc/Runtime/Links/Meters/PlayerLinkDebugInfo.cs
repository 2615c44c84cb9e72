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
