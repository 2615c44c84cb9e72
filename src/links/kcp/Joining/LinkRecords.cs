/*
 * Holds what one end of a link noted as arrays of its own, either copied from the link's logs or
 * read back from five dump files whose paths differ in one word.
 */
namespace KXFrameWork.Net;

/// <summary>What one end of a link noted.</summary>
public sealed record LinkRecords(AppSendRecvRecord[] App, SegRecord[] Segments, SegRemoveRecord[] Removed, UDPRecvRecord[] Received, UDPSendRecord[] Sent)
{
    public static LinkRecords Of(LinkLogs logs) => new(
        logs.AppSendRecvRecords.Records.ToArray(), logs.SegRecords.Records.ToArray(), logs.SegRemoveRecords.Records.ToArray(), logs.UDPRecvRecords.Records.ToArray(), logs.UDPSendRecords.Records.ToArray());

    /// <param name="path">Of one of the files, with {0} where their names differ.</param>
    public static LinkRecords Load(string path)
    {
        return new(
            Read<AppSendRecvRecord>("App"), Read<SegRecord>("Seg"), Read<SegRemoveRecord>("SegDel"), Read<UDPRecvRecord>("UdpRcv"), Read<UDPSendRecord>("UdpSnd"));

        // SafeLoad gives an empty array for a file that doesn't exist, so this throws for a file
        // whose length is no multiple of the record size.
        T[] Read<T>(string name) where T : struct, ILinkRecord<T> =>
            RecordLog<T>.SafeLoad(path.f(name)) ?? throw new InvalidDataException("无法合并 [{0}]".f(path.f(name)));
    }
}
