using System.Buffers;

using static KXFrameWork.Net.KCPGlobalOptions;

namespace KXFrameWork.Net;

/// <summary>The engine of links: with bytes from the pool of the process, and with faults when a test wants them.</summary>
public sealed class KCPLibEx : KCPLib
{
    static KCPLibEx()
    {
        BufferAlloc = SharedBytePool.Rent;
        BufferFree = static array => SharedBytePool.Return(array);
    }

    /// <inheritdoc/>
    public KCPLibEx(DateTime clockBaseDT, bool client, KCPOutput output) : base(clockBaseDT, client, output) { }

    /// <inheritdoc/>
    public KCPLibEx(Func<long> clock, bool client, KCPOutput output) : base(clock, client, output) { }

    public static ArrayPool<byte> SharedBytePool => ArrayPool<byte>.Shared;

    public static string SharedBytePoolDebugString => ArrayPoolG<byte>.Shared.DebugString;
    public static string SharedBytePoolDebugStringEx => ArrayPoolG<byte>.Shared.DebugStringEx;

    public override void Input(ReadOnlySpan<byte> data, uint udpSeq = 0)
    {
        Fail(nameof(SimuKCPLibInputExceptionClient), nameof(SimuKCPLibInputExceptionServer));
        base.Input(data, udpSeq);
    }

    public override bool Update(out uint nextFlushTime)
    {
        Fail(nameof(SimuKCPLibUpdateExceptionClient), nameof(SimuKCPLibUpdateExceptionServer));
        return base.Update(out nextFlushTime);
    }

    private void Fail(string client, string server) => KCPGlobalOptions.Fail(ClientSide ? client : server);
}
