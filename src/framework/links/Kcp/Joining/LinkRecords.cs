namespace KXFrameWork.Net;

/// <summary>What one end of a link noted.</summary>
public sealed record LinkRecords(AppSendRecvRecord[] App, SegRecord[] Segments, SegRemoveRecord[] Removed, UDPRecvRecord[] Received, UDPSendRecord[] Sent)
{
    public static LinkRecords Of(LinkLogs logs) => new(
        logs.App.Records.ToArray(), logs.Segments.Records.ToArray(), logs.Removed.Records.ToArray(), logs.Received.Records.ToArray(), logs.Sent.Records.ToArray());

    /// <param name="path">Where the names of the five files begin.</param>
    public static LinkRecords Load(string path)
    {
        return new(
            Read("App", AppSendRecvRecordUtils.SafeLoadAPPSendRecvRecords), Read("Seg", SegRecordUtils.SafeLoadSegRecords),
            Read("SegDel", SegRemoveRecordUtils.SafeLoadSegRemoveRecords),
            Read("UdpRcv", UDPSndRcvRecordUtils.SafeLoadUDPRecvRecords), Read("UdpSnd", UDPSndRcvRecordUtils.SafeLoadUDPSendRecords));

        T[] Read<T>(string name, Func<string, T[]?> load) =>
            load($"{path}{name}.bin") ?? throw new InvalidDataException($"无法合并 [{path}{name}.bin]");
    }

    /// <summary>For <see cref="ComplexSegLogUtils.CombineBinToCSV"/>: both ends of a link have one path, with a C behind it for the client's end and an S for the room's.</summary>
    /// <inheritdoc cref="Load"/>
    public void Save(string path)
    {
        Write("App", App);
        Write("Seg", Segments);
        Write("SegDel", Removed);
        Write("UdpRcv", Received);
        Write("UdpSnd", Sent);

        void Write<T>(string name, T[] records) where T : struct, ILinkRecord<T> => File.WriteAllBytes($"{path}{name}.bin", RecordDump.Dump(records, records.Length));
    }
}
