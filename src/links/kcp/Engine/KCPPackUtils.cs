using System.Text;

namespace KXFrameWork.Net;

public static class KCPPackUtils
{
    /// <summary>The segments start with the first of a link. Only then may a server open one for an unknown client.</summary>
    public static bool StartsWithFirstAppData(ReadOnlySpan<byte> segments) =>
        segments.Length > SegmentHeader.Size
        && SegmentHeader.Read(segments) is { IsData: true, Number: 0, AppDataSeq: 0 };

    /// <summary>The segments of a datagram for people: each header, and how its payload begins.</summary>
    public static string SplitKCPDownBuffer(ReadOnlySpan<byte> segments)
    {
        var text = new StringBuilder();
        while (segments.Length >= SegmentHeader.Size
            && SegmentHeader.Read(segments).Length is var length && length <= segments.Length - SegmentHeader.Size)
        {
            text.Append(" ^").Append(Convert.ToHexString(segments[..SegmentHeader.Size]));
            segments = segments[SegmentHeader.Size..];
            if (length > 0)
                text.Append('*').Append(ToHex(segments[..length]));
            segments = segments[length..];
        }
        return segments.IsEmpty ? text.ToString() : text.Append(" 非法包 [").Append(ToHex(segments)).Append(']').ToString();
    }

    internal static string ToHex(ReadOnlySpan<byte> data) =>
        Convert.ToHexString(data[..Math.Min(data.Length, KCPGlobalOptions.BufferTraceMaxLength)]);
}
