namespace KXFrameWork.Net;

public static class KCPPackUtils
{
    /// <summary>The segments start with the first of a link. Only then may a server open one for an unknown client.</summary>
    public static bool StartsWithFirstAppData(ReadOnlySpan<byte> segments) =>
        segments.Length > SegmentHeader.Size
        && SegmentHeader.Read(segments) is { IsData: true, Number: 0, AppDataSeq: 0 };
}
