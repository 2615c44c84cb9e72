using System.Buffers;

namespace KXFrameWork.Net;

/// <summary>Packs whole segments into as few datagrams as their size allows, and numbers the datagrams.</summary>
internal sealed class DatagramWriter(KCPOutput output) : IDisposable
{
    private byte[] buffer = [];
    private int used;
    private uint sent;

    public int Capacity { get; private set; }

    /// <summary>Of the datagram that carries the last segment.</summary>
    public uint Number => sent;

    /// <summary>Only between flushes.</summary>
    public void Grow(int capacity)
    {
        Dispose();
        buffer = ArrayPool<byte>.Shared.Rent(capacity);
        Capacity = capacity;
    }

    /// <summary>The place for the payload.</summary>
    public Span<byte> Add(in SegmentHeader header)
    {
        var size = SegmentHeader.Size + header.Length;
        if (used + size > Capacity)
            Flush();
        var place = buffer.AsSpan(used, size);
        used += size;
        header.Write(place);
        return place[SegmentHeader.Size..];
    }

    public void Flush()
    {
        if (used == 0)
            return;
        var size = used;
        used = 0;
        output(sent++, buffer.AsSpan(0, size));
    }

    public void Dispose()
    {
        if (buffer.Length > 0)
            ArrayPool<byte>.Shared.Return(buffer);
        buffer = [];
    }
}
