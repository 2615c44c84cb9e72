using System.Buffers;

namespace KXFrameWork.Net;

/// <summary>A fragment of a message on its way out or in. Its payload is rented.</summary>
internal sealed class Segment
{
    private byte[] data = [];

    public byte Fragment;
    public ushort AppDataSeq;
    public uint Number;
    public int Length;

    /// <summary>The engine's round in which it was made.</summary>
    public uint Birth;

    public uint SentAt;
    public uint ResendAt;
    public uint Timeout;
    public int Transmissions;

    /// <summary>How often a later segment was acknowledged since this one left.</summary>
    public uint Overtaken;

    public Span<byte> Payload => data.AsSpan(0, Length);

    public void Fill(ReadOnlySpan<byte> payload, byte fragment, ushort appDataSeq)
    {
        data = ArrayPool<byte>.Shared.Rent(payload.Length);
        Length = payload.Length;
        payload.CopyTo(data);
        (Fragment, AppDataSeq) = (fragment, appDataSeq);
        (SentAt, ResendAt, Timeout, Transmissions, Overtaken) = (0, 0, 0, 0, 0);
    }

    public void Clear()
    {
        ArrayPool<byte>.Shared.Return(data);
        (data, Length) = ([], 0);
    }
}
