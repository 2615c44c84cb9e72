using System.Buffers.Binary;
using System.Text;
using static KXFrameWork.Net.KCPPackUtils;

namespace KXFrameWork.Net;

/// <summary>What stands before the payload of each segment, the least significant byte first.</summary>
/// <param name="frg">How many fragments of the message follow this one.</param>
/// <param name="wnd">How many more segments the sender can take.</param>
/// <param name="ts">When this copy left; an acknowledgement echoes it.</param>
/// <param name="una">The sender has everything below this number.</param>
/// <param name="AppDataSeq">Of data: the number of its message. Of a client's command: the packet size that it can take.</param>
internal readonly record struct SegmentHeader(byte cmd, byte frg, ushort wnd, uint ts, uint sn, uint una, ushort len, ushort AppDataSeq)
{
    public bool IsData => cmd is KCPLib.IKCP_CMD_PUSH or KCPLib.IKCP_CMD_REPUSH;

    public static SegmentHeader DecodeHeader(ReadOnlySpan<byte> from) => new(
        from[CmdIndex],
        from[FragmentIndex],
        BinaryPrimitives.ReadUInt16LittleEndian(from[WindowIndex..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[TSSeqIndex..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[SendSNSeqIndex..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[UNAIndex..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[PayLoadLengthIndex..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[AppDataSeqIndex..]));

    public void EncodeHeader(Span<byte> to)
    {
        to[CmdIndex] = cmd;
        to[FragmentIndex] = frg;
        BinaryPrimitives.WriteUInt16LittleEndian(to[WindowIndex..], wnd);
        BinaryPrimitives.WriteUInt32LittleEndian(to[TSSeqIndex..], ts);
        BinaryPrimitives.WriteUInt32LittleEndian(to[SendSNSeqIndex..], sn);
        BinaryPrimitives.WriteUInt32LittleEndian(to[UNAIndex..], una);
        BinaryPrimitives.WriteUInt16LittleEndian(to[PayLoadLengthIndex..], len);
        BinaryPrimitives.WriteUInt16LittleEndian(to[AppDataSeqIndex..], AppDataSeq);
    }
}

/// <summary>Looks at the segments of a datagram from outside the engine.</summary>
public static class KCPPackUtils
{
    // Places in a segment's header.
    public const int CmdIndex = 0;
    public const int FragmentIndex = 1;
    public const int WindowIndex = 2;
    public const int TSSeqIndex = 4;
    public const int SendSNSeqIndex = 8;
    public const int UNAIndex = 12;
    public const int PayLoadLengthIndex = 16;
    public const int AppDataSeqIndex = 18;

    /// <summary>The segments start with the first of a link. Only then may a server open one for an unknown client.</summary>
    public static bool StartsWithFirstAppData(ReadOnlySpan<byte> segments) =>
        segments.Length > KCPLib.IKCP_OVERHEAD && SegmentHeader.DecodeHeader(segments) is { IsData: true, sn: 0, AppDataSeq: 0 };

    /// <summary>Whether the segments are the first message of a link, whole, and nothing else.</summary>
    /// <param name="ts">When it left; its acknowledgement says so.</param>
    public static bool IsFirstAppData(ReadOnlySpan<byte> segments, out uint ts)
    {
        ts = segments.Length > KCPLib.IKCP_OVERHEAD ? SegmentHeader.DecodeHeader(segments).ts : 0;
        return StartsWithFirstAppData(segments) && ContainsOnlyAppData(segments) && SegmentHeader.DecodeHeader(segments).frg == 0;
    }

    /// <summary>Whether the segments are a single one, with data.</summary>
    public static bool ContainsOnlyAppData(ReadOnlySpan<byte> segments) =>
        segments.Length > KCPLib.IKCP_OVERHEAD
        && SegmentHeader.DecodeHeader(segments) is { IsData: true, len: var length } && segments.Length == KCPLib.IKCP_OVERHEAD + length;

    /// <summary>The answer to a link's first message from a server that has no engine for it yet.</summary>
    /// <param name="ts">Of that message, see <see cref="IsFirstAppData"/>.</param>
    /// <returns>The caller's to dispose.</returns>
    public static SmartBufferEx<KCPSBState> CreateHandShake1ACK(uint ts)
    {
        var ack = KCPSBPools.CreateFromPool(KCPLib.IKCP_OVERHEAD, KCPDataDirection.SEND, AllocateMode.AUTO);
        new SegmentHeader(KCPLib.IKCP_CMD_ACK, 0, (ushort)KCPGlobalOptions.RecvWindow, ts, sn: 0, una: 1, 0, 0).EncodeHeader(ack.Data);
        return ack;
    }

    /// <summary>The segments of a datagram for people: each header, and how its payload begins.</summary>
    public static string SplitKCPDownBuffer(ReadOnlySpan<byte> segments)
    {
        var text = new StringBuilder();
        while (segments.Length >= KCPLib.IKCP_OVERHEAD)
        {
            var (length, rest) = (SegmentHeader.DecodeHeader(segments).len, segments.Length - KCPLib.IKCP_OVERHEAD);
            text.Append(" ^").Append(Convert.ToHexString(segments[..KCPLib.IKCP_OVERHEAD]));
            // A trace tells what came, also when it makes no sense.
            if (length > rest)
                return text.Append(" 非法包，数据长度 [{0}]>[{1}]".f(length, rest)).ToString();
            if (length > 0)
                text.Append('*').Append(ToHex(segments.Slice(KCPLib.IKCP_OVERHEAD, length)));
            segments = segments[(KCPLib.IKCP_OVERHEAD + length)..];
        }
        return segments.IsEmpty ? text.ToString() : text.Append(" 非法包 [").Append(ToHex(segments)).Append(']').ToString();
    }

    /// <summary>As many bytes as traces show.</summary>
    internal static string ToHex(ReadOnlySpan<byte> data) =>
        Convert.ToHexString(data[..Math.Min(data.Length, KCPGlobalOptions.BufferTraceMaxLength)]);
}
