using static System.Buffers.Binary.BinaryPrimitives;

namespace KXFrameWork.Net;

/// <summary>Something that a link noted. In a file all records of a kind have the same size, their numbers the high byte first.</summary>
public interface ILinkRecord<T> where T : struct, ILinkRecord<T>
{
    static abstract int DumpSize { get; }

    void Write(Span<byte> to);
    static abstract T Read(ReadOnlySpan<byte> from);
}

/// <summary>A message that went in or came out.</summary>
/// <param name="TS">On the engine's clock, like all times here.</param>
/// <param name="Len">As it travelled, compressed or not.</param>
/// <param name="LoopNo">Which round of the link.</param>
public readonly record struct AppSendRecvRecord(AppDataDir Direction, ushort AppSeq, uint TS, int Len, int LoopNo) : ILinkRecord<AppSendRecvRecord>
{
    public static int DumpSize => 15;

    public static AppSendRecvRecord Read(ReadOnlySpan<byte> from) => new(
        (AppDataDir)from[0], ReadUInt16BigEndian(from[1..]), ReadUInt32BigEndian(from[3..]), ReadInt32BigEndian(from[7..]), ReadInt32BigEndian(from[11..]));

    public void Write(Span<byte> to)
    {
        to[0] = (byte)Direction;
        WriteUInt16BigEndian(to[1..], AppSeq);
        WriteUInt32BigEndian(to[3..], TS);
        WriteInt32BigEndian(to[7..], Len);
        WriteInt32BigEndian(to[11..], LoopNo);
    }
}

public enum AppDataDir
{
    NONE = 0,
    SEND = 1,
    RECV = 2,
}

public interface IHasAppSendRecvRecord
{
    /// <summary>As long as there is room for.</summary>
    AppSendRecvRecord[] AppSendRecvRecords { get; }

    int AppSendRecvRecordLen { get; }
}

public static class AppSendRecvRecordUtils
{
    public static int MemSize(IHasAppSendRecvRecord link) => link.AppSendRecvRecords.Length * AppSendRecvRecord.DumpSize;

    public static byte[] Dump(IHasAppSendRecvRecord link) => RecordDump.Dump(link.AppSendRecvRecords, link.AppSendRecvRecordLen);

    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static AppSendRecvRecord[]? SafeLoadAPPSendRecvRecords(string file) =>
        RecordDump.SafeLoad<AppSendRecvRecord>(file, "不是有效的AppLog文件: [{0}]");
}

/// <summary>A segment that left or arrived. An acknowledgement is noted once for each segment that it names.</summary>
/// <param name="Xmit">How often it has left, this time included.</param>
/// <param name="BirthLoop">The engine's round in which it was made.</param>
/// <param name="TS">When it left; in an acknowledgement, that of the segment.</param>
/// <param name="LastTS">When it had left before.</param>
/// <param name="UDPSeq">The datagram that carried it.</param>
public readonly record struct SegRecord(
    SegDirection Dir, byte Cmd, byte Xmit, ushort RTO, uint BirthLoop, uint SendSN, uint TS, uint LastTS, uint UDPSeq) : ILinkRecord<SegRecord>
{
    public static int DumpSize => 25;

    public static SegRecord Read(ReadOnlySpan<byte> from) => new(
        (SegDirection)from[0], from[1], from[2], ReadUInt16BigEndian(from[3..]), ReadUInt32BigEndian(from[5..]), ReadUInt32BigEndian(from[9..]),
        ReadUInt32BigEndian(from[13..]), ReadUInt32BigEndian(from[17..]), ReadUInt32BigEndian(from[21..]));

    public void Write(Span<byte> to)
    {
        (to[0], to[1], to[2]) = ((byte)Dir, Cmd, Xmit);
        WriteUInt16BigEndian(to[3..], RTO);
        WriteUInt32BigEndian(to[5..], BirthLoop);
        WriteUInt32BigEndian(to[9..], SendSN);
        WriteUInt32BigEndian(to[13..], TS);
        WriteUInt32BigEndian(to[17..], LastTS);
        WriteUInt32BigEndian(to[21..], UDPSeq);
    }
}

public enum SegDirection : byte
{
    Send = 0,
    Recv = 1,
}

public interface IHasSegRecord
{
    /// <summary>As long as there is room for.</summary>
    SegRecord[] SegRecords { get; }

    int SegRecordLen { get; }
}

public static class SegRecordUtils
{
    public static int MemSize(IHasSegRecord link) => link.SegRecords.Length * SegRecord.DumpSize;

    public static byte[] Dump(IHasSegRecord link) => RecordDump.Dump(link.SegRecords, link.SegRecordLen);

    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static SegRecord[]? SafeLoadSegRecords(string file) => RecordDump.SafeLoad<SegRecord>(file, "不是有效的SegRecord文件: [{0}]");
}

/// <summary>A segment that has arrived at the other end, as far as this one knows.</summary>
public readonly record struct SegRemoveRecord(SegRemoveType RemoveReason, uint SendSN, uint RemoveTS, uint LoopNo) : ILinkRecord<SegRemoveRecord>
{
    public static int DumpSize => 13;

    public static SegRemoveRecord Read(ReadOnlySpan<byte> from) =>
        new((SegRemoveType)from[0], ReadUInt32BigEndian(from[1..]), ReadUInt32BigEndian(from[5..]), ReadUInt32BigEndian(from[9..]));

    public void Write(Span<byte> to)
    {
        to[0] = (byte)RemoveReason;
        WriteUInt32BigEndian(to[1..], SendSN);
        WriteUInt32BigEndian(to[5..], RemoveTS);
        WriteUInt32BigEndian(to[9..], LoopNo);
    }
}

/// <summary>How a sender learned that a segment had arrived.</summary>
public enum SegRemoveType : byte
{
    NONE = 0,

    /// <summary>The other end had everything up to there.</summary>
    UNA = 1,

    /// <summary>The segment was acknowledged by itself.</summary>
    ACK = 2,
}

public interface IHasSegRemoveRecord
{
    /// <summary>As long as there is room for.</summary>
    SegRemoveRecord[] SegRemoveRecords { get; }

    int SegRemoveRecordLen { get; }
}

public static class SegRemoveRecordUtils
{
    public static int MemSize(IHasSegRemoveRecord link) => link.SegRemoveRecords.Length * SegRemoveRecord.DumpSize;

    public static byte[] Dump(IHasSegRemoveRecord link) => RecordDump.Dump(link.SegRemoveRecords, link.SegRemoveRecordLen);

    /// <returns>Nothing when there is no file, null when it holds something else.</returns>
    public static SegRemoveRecord[]? SafeLoadSegRemoveRecords(string file) =>
        RecordDump.SafeLoad<SegRemoveRecord>(file, "不是有效的SegRemoveRecord文件: [{0}]");
}

/// <summary>A datagram that left.</summary>
public readonly record struct UDPSendRecord(uint UDPSeq, uint UDPTS, ushort UDPLen, uint LoopNo) : ILinkRecord<UDPSendRecord>
{
    public static int DumpSize => 14;

    public static UDPSendRecord Read(ReadOnlySpan<byte> from) =>
        new(ReadUInt32BigEndian(from), ReadUInt32BigEndian(from[4..]), ReadUInt16BigEndian(from[12..]), ReadUInt32BigEndian(from[8..]));

    public void Write(Span<byte> to)
    {
        WriteUInt32BigEndian(to, UDPSeq);
        WriteUInt32BigEndian(to[4..], UDPTS);
        WriteUInt32BigEndian(to[8..], LoopNo);
        WriteUInt16BigEndian(to[12..], UDPLen);
    }
}

/// <summary>A datagram that arrived, and how long it waited for the link.</summary>
/// <param name="SendSeq">Its number at the sender.</param>
/// <param name="SleepTS">Since when the link had nothing to do.</param>
/// <param name="Rcv2ProcessTicks">Of 100 ns.</param>
public readonly record struct UDPRecvRecord(
    ushort UDPLen, uint SendSeq, uint RecvTS, uint SleepTS, uint WakeupTS, uint ProcessTS, uint Rcv2ProcessTicks, uint loopNo) : ILinkRecord<UDPRecvRecord>
{
    public static int DumpSize => 30;

    public static UDPRecvRecord Read(ReadOnlySpan<byte> from) => new(
        ReadUInt16BigEndian(from), ReadUInt32BigEndian(from[2..]), ReadUInt32BigEndian(from[6..]), ReadUInt32BigEndian(from[10..]),
        ReadUInt32BigEndian(from[14..]), ReadUInt32BigEndian(from[18..]), ReadUInt32BigEndian(from[22..]), ReadUInt32BigEndian(from[26..]));

    public void Write(Span<byte> to)
    {
        WriteUInt16BigEndian(to, UDPLen);
        WriteUInt32BigEndian(to[2..], SendSeq);
        WriteUInt32BigEndian(to[6..], RecvTS);
        WriteUInt32BigEndian(to[10..], SleepTS);
        WriteUInt32BigEndian(to[14..], WakeupTS);
        WriteUInt32BigEndian(to[18..], ProcessTS);
        WriteUInt32BigEndian(to[22..], Rcv2ProcessTicks);
        WriteUInt32BigEndian(to[26..], loopNo);
    }
}

/// <summary>Both logs have room for as many.</summary>
public interface IHasUDPRecord
{
    UDPRecvRecord[] UDPRecvRecords { get; }
    int UDPRecvRecordLen { get; }
    UDPSendRecord[] UDPSendRecords { get; }
    int UDPSendRecordLen { get; }
}

public static class UDPSndRcvRecordUtils
{
    /// <summary>The memory of the records of datagrams that came in.</summary>
    public static int MemSize(IHasUDPRecord link) => link.UDPRecvRecords.Length * UDPRecvRecord.DumpSize;

    // Null when there is none.

    public static byte[]? DumpRecvLog(IHasUDPRecord link) =>
        link.UDPRecvRecordLen == 0 ? null : RecordDump.Dump(link.UDPRecvRecords, link.UDPRecvRecordLen);

    public static byte[]? DumpSendLog(IHasUDPRecord link) =>
        link.UDPSendRecordLen == 0 ? null : RecordDump.Dump(link.UDPSendRecords, link.UDPSendRecordLen);

    // Nothing when there is no file, null when it holds something else.

    public static UDPRecvRecord[]? SafeLoadUDPRecvRecords(string file) => RecordDump.SafeLoad<UDPRecvRecord>(file, "不是有效的UDPRecvLog文件: [{0}]");

    public static UDPSendRecord[]? SafeLoadUDPSendRecords(string file) => RecordDump.SafeLoad<UDPSendRecord>(file, "不是有效的UDPSendLog文件: [{0}]");
}
