namespace KXFrameWork.Net;

/// <summary>Everything that a link noted. Whoever looks for a fault joins it with what the other end noted: <see cref="ComplexSegLogUtils"/>.</summary>
/// <param name="appRecords">Room for so many messages.</param>
/// <param name="segmentBytes">Room for the segments.</param>
/// <param name="datagramBytes">Room for the datagrams.</param>
public sealed class LinkLogs(int appRecords, int segmentBytes, int datagramBytes)
{
    private const int ZipBytes = 24;

    public RecordLog<AppSendRecvRecord> App { get; } = new(appRecords);
    public RecordLog<SegRecord> Segments { get; } = new(segmentBytes / SegRecord.DumpSize);
    public RecordLog<SegRemoveRecord> Removed { get; } = new(segmentBytes / SegRecord.DumpSize);
    public RecordLog<UDPSendRecord> Sent { get; } = new(datagramBytes / UDPRecvRecord.DumpSize);
    public RecordLog<UDPRecvRecord> Received { get; } = new(datagramBytes / UDPRecvRecord.DumpSize);

    /// <summary>Only a link that notes its segments has one.</summary>
    public ZipLog? ZipLog { get; } = segmentBytes >= ZipBytes ? new(segmentBytes / ZipBytes) : null;

    /// <summary>At least as much as the settings of all links say.</summary>
    public static LinkLogs Default(int appRecords = 0, int segmentBytes = 0, int datagramBytes = 0) => new(
        Math.Max(appRecords, KCPGlobalOptions.MinAppSendRecvLogMemSize), Math.Max(segmentBytes, KCPGlobalOptions.MinSegLogMemSize),
        Math.Max(datagramBytes, KCPGlobalOptions.MinUdpRcvLogMemSize));
}
