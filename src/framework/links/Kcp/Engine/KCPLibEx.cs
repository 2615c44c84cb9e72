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

public sealed class KCPRunningInfoGlobal : KXSingleton<KCPRunningInfoGlobal>
{
    private int count;

    /// <summary>Engines that are alive in this process.</summary>
    public int KCPLibCount => Volatile.Read(ref count);

    internal void Add(int engines) => Interlocked.Add(ref count, engines);
}

/// <summary>Idle segments of all servers in this process.</summary>
internal static class GlobalSingleThreadPoolInServerHolder
{
    /// <summary>Null when the settings want none: each server end of a link keeps a few of its own then.</summary>
    public static readonly PoolByCircleMsgQueue<KCPLib.Segment>? GlobalSingleThreadPoolInServer =
        KCPGlobalOptions.KCPSegmentPoolSizeInServer < 1 ? null : new(KCPGlobalOptions.KCPSegmentPoolSizeInServer + 1);
}

/// <summary>The state of what all servers in this process share.</summary>
public static class KCPSS
{
    public static string SegPoolStatus() => GlobalSingleThreadPoolInServerHolder.GlobalSingleThreadPoolInServer?.Status ?? "NA";
}
