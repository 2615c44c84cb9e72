namespace KXFrameWork.Net;

/// <summary>Everything that a link noted. Whoever looks for a fault joins it with what the other end noted: <see cref="ComplexSegLogUtils"/>.</summary>
/// <param name="appRecords">Room for so many messages.</param>
/// <param name="segmentBytes">Room for the segments.</param>
/// <param name="datagramBytes">Room for the datagrams.</param>
public sealed class LinkLogs(int appRecords, int segmentBytes, int datagramBytes)
{
    public RecordLog<AppSendRecvRecord> App { get; } = new(appRecords);
    public RecordLog<SegRecord> Segments { get; } = new(segmentBytes / SegRecord.DumpSize);
    public RecordLog<SegRemoveRecord> Removed { get; } = new(segmentBytes / SegRecord.DumpSize);
    public RecordLog<UDPSendRecord> Sent { get; } = new(datagramBytes / UDPRecvRecord.DumpSize);
    public RecordLog<UDPRecvRecord> Received { get; } = new(datagramBytes / UDPRecvRecord.DumpSize);

    /// <summary>As the settings of all links say.</summary>
    public static LinkLogs Default() =>
        new(KCPGlobalOptions.MinAppSendRecvLogMemSize, KCPGlobalOptions.MinSegLogMemSize, KCPGlobalOptions.MinUdpRcvLogMemSize);
}
