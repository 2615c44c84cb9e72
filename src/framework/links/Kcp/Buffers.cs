namespace KXFrameWork.Net;

/// <summary>Where a buffer's object comes from, and goes back to. Its bytes have a pool of their own.</summary>
public enum AllocateMode
{
    UNKNOWN = 0,

    /// <summary>The buffer is new.</summary>
    NOPOOL = 1,

    // The pools of a server's two ticking threads.

    RED = 2,
    BLUE = 3,

    /// <summary>The pool of the current thread, if it has one.</summary>
    AUTO = 4,
}

public enum KCPDataDirection
{
    SEND = 0,
    RECEIVE = 1,

    /// <summary>One of <see cref="KCPSigals"/>.</summary>
    SIGNAL = 2,
}

/// <summary>
/// Buffers for links. On a server's two ticking threads their objects are used again and again, elsewhere they are new.
/// </summary>
public static class KCPSBPools
{
    private static readonly PoolByCircleMsgQueue<SmartBufferEx<KCPSBState>> RedPool = new(KCPGlobalOptions.SBPoolSize4Red);
    private static readonly PoolByCircleMsgQueue<SmartBufferEx<KCPSBState>> BluePool = new(KCPGlobalOptions.SBPoolSize4Blue);

    /// <summary>An object without bytes.</summary>
    /// <param name="mode">Becomes that of the pool which it came from.</param>
    public static SmartBufferEx<KCPSBState> SmartAllocate(ref AllocateMode mode)
    {
        if (!KCPGlobalOptions.EnableKCPSmartBufPool || mode == AllocateMode.NOPOOL)
            return new();
        var thread = Environment.CurrentManagedThreadId;
        mode = thread == TickedTaskSchedulers.BlueScheduler?.ThreadId ? AllocateMode.BLUE
            : thread == TickedTaskSchedulers.RedScheduler?.ThreadId ? AllocateMode.RED
            : AllocateMode.NOPOOL;
        return mode switch
        {
            AllocateMode.BLUE => BluePool.Alloc(),
            AllocateMode.RED => RedPool.Alloc(),
            _ => new(),
        };
    }

    /// <summary>Ends the use of a buffer, from any thread.</summary>
    public static void SmartReturn(SmartBufferEx<KCPSBState>? sb)
    {
        if (sb is null)
            return;
        var mode = sb.State.AllocateMode;
        // Its bytes go back in any case.
        sb.Dispose();
        if (!KCPGlobalOptions.EnableKCPSmartBufPool)
            return;
        if (mode == AllocateMode.RED && !RedPool.Return(sb))
            BluePool.Return(sb);
        else if (mode == AllocateMode.BLUE && !BluePool.Return(sb))
            RedPool.Return(sb);
    }

    public static SmartBufferEx<KCPSBState> CreateFromPool(int size, KCPDataDirection dir, AllocateMode mode)
    {
        var sb = SmartAllocate(ref mode);
        return sb.CreateBufFromPool(KCPLibEx.SharedBytePool, size, new(dir, mode));
    }

    /// <summary>Borrows the array.</summary>
    public static SmartBufferEx<KCPSBState> CreateUsingThisArray(
        byte[] data, int offset, int size, KCPDataDirection dir, uint ts, long ticks, AllocateMode mode)
    {
        var sb = SmartAllocate(ref mode);
        return sb.Reset(data, offset, size, new(dir, ts, ticks, mode));
    }

    /// <summary>A copy, behind room for a head that the caller writes.</summary>
    public static SmartBufferEx<KCPSBState> CreateFromPoolAppendHeadCopyFromThisArray(
        int headSize, byte[] data, int offset, int size, KCPDataDirection dir)
    {
        var sb = CreateFromPool(headSize + size, dir, AllocateMode.AUTO);
        data.AsSpan(offset, size).CopyTo(sb.Data.AsSpan(headSize));
        return sb;
    }
}

/// <summary>What links know of each buffer that they hand on.</summary>
/// <param name="TS">On the engine's clock, when it was queued.</param>
/// <param name="UDPRawTS">When it arrived, as <see cref="SharedG.TS"/> counts.</param>
public readonly record struct KCPSBState(KCPDataDirection Direction, uint TS, long UDPRawTS, AllocateMode AllocateMode = AllocateMode.UNKNOWN)
{
    public KCPSBState(KCPDataDirection direction, AllocateMode mode) : this(direction, 0, 0, mode) { }
}

/// <summary>What a link is asked to do, in a row with its data. They are known by identity, and nobody disposes them.</summary>
public static class KCPSigals
{
    public static readonly SmartBufferEx<KCPSBState> ReceiveFailSignal = Create();

    /// <summary>Close, when everything before it has been sent.</summary>
    public static readonly SmartBufferEx<KCPSBState> PoliteCloseSignal = Create();

    /// <summary>Close at once.</summary>
    public static readonly SmartBufferEx<KCPSBState> RuteCloseSignal = Create();

    private static SmartBufferEx<KCPSBState> Create() => new(new KCPSBState(KCPDataDirection.SIGNAL, AllocateMode.NOPOOL));
}
