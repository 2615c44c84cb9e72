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

/// <summary>A link that keeps all its logs in one place.</summary>
public interface IHasLinkLogs : IHasAppSendRecvRecord, IHasSegRecord, IHasSegRemoveRecord, IHasUDPRecord
{
    LinkLogs Logs { get; }

    AppSendRecvRecord[] IHasAppSendRecvRecord.AppSendRecvRecords => Logs.App.Slots;
    int IHasAppSendRecvRecord.AppSendRecvRecordLen => Logs.App.Count;
    SegRecord[] IHasSegRecord.SegRecords => Logs.Segments.Slots;
    int IHasSegRecord.SegRecordLen => Logs.Segments.Count;
    SegRemoveRecord[] IHasSegRemoveRecord.SegRemoveRecords => Logs.Removed.Slots;
    int IHasSegRemoveRecord.SegRemoveRecordLen => Logs.Removed.Count;
    UDPRecvRecord[] IHasUDPRecord.UDPRecvRecords => Logs.Received.Slots;
    int IHasUDPRecord.UDPRecvRecordLen => Logs.Received.Count;
    UDPSendRecord[] IHasUDPRecord.UDPSendRecords => Logs.Sent.Slots;
    int IHasUDPRecord.UDPSendRecordLen => Logs.Sent.Count;
}

/// <summary>Keeps the first records of a link's life, and no more than it has room for. One thread writes.</summary>
public sealed class RecordLog<T>(int capacity) where T : struct, ILinkRecord<T>
{
    public T[] Slots { get; } = capacity > 0 ? new T[capacity] : [];
    public int Count { get; private set; }
    public int MemSize => Slots.Length * T.DumpSize;
    public ReadOnlySpan<T> Records => Slots.AsSpan(0, Count);

    /// <returns>False when it is full.</returns>
    public bool Add(in T record)
    {
        if (Count == Slots.Length)
            return false;
        Slots[Count++] = record;
        return true;
    }
}

/// <summary>Records of one kind as bytes, one behind the other.</summary>
internal static class RecordDump
{
    public static byte[] Dump<T>(T[] records, int count) where T : struct, ILinkRecord<T>
    {
        var bytes = new byte[count * T.DumpSize];
        for (var i = 0; i < count; i++)
            records[i].Write(bytes.AsSpan(i * T.DumpSize, T.DumpSize));
        return bytes;
    }

    /// <param name="complaint">With the file, when it holds something else.</param>
    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static T[]? SafeLoad<T>(string file, string complaint) where T : struct, ILinkRecord<T>
    {
        var bytes = File.Exists(file) ? File.ReadAllBytes(file) : [];
        if (bytes.Length % T.DumpSize != 0)
        {
            KXUtils.LogError(complaint, file);
            return null;
        }
        var records = new T[bytes.Length / T.DumpSize];
        for (var i = 0; i < records.Length; i++)
            records[i] = T.Read(bytes.AsSpan(i * T.DumpSize));
        return records;
    }
}

/// <summary>The latest tries of a link to compress its messages. Any thread may send some.</summary>
/// <param name="capacity">Of them.</param>
public sealed class ZipLog(int capacity)
{
    private readonly FixedCircularQueue<ZipLogItem> items = new(capacity + 1);

    /// <summary>Oldest first.</summary>
    public ZipLogItem[] Items
    {
        get
        {
            lock (items)
                return [.. items];
        }
    }

    public void Add(ZipLogItem item)
    {
        lock (items)
            items.Enqueue(item);
    }
}

/// <summary>The size of a message before and after a try to compress it.</summary>
public readonly record struct ZipLogItem(ushort Org, ushort Zipped);
