namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>A fragment of a message on its way out or in.</summary>
    internal sealed class Segment : ICanBePooled
    {
        private KCPLib? lib;
        private byte[] data = [];

        public int len;

        /// <summary>How many fragments of the message follow this one.</summary>
        public byte frg;

        public ushort AppDataSeq;
        public uint SendSN;

        /// <summary>The owner's round in which it was made.</summary>
        public uint BirthLoop;

        // When it left the last time, the time before, and when it will leave again.
        public uint ts, previousTS, resendts;

        /// <summary>How long to wait for its acknowledgement.</summary>
        public uint rto;

        public uint LastRTO;

        /// <summary>How often it left.</summary>
        public int xmit;

        /// <summary>How often a later segment was acknowledged since this one left.</summary>
        public uint fastack;

        public SendReasonEnum SendReason;

        public Span<byte> Payload => data.AsSpan(0, len);

        public void Fill(KCPLib engine, ReadOnlySpan<byte> payload)
        {
            lib = engine;
            data = engine.bufferAlloc(payload.Length);
            len = payload.Length;
            payload.CopyTo(data);
        }

        public void ResetBeforeReturnToPool()
        {
            lib?.bufferFree(data);
            (lib, data, len, frg, AppDataSeq, SendSN, BirthLoop) = (null, [], 0, 0, 0, 0, 0);
            (ts, previousTS, resendts, rto, LastRTO, xmit, fastack, SendReason) = (0, 0, 0, 0, 0, 0, 0, SendReasonEnum.NONE);
        }
    }

    /// <summary>Idle segments. A client has its own; a server keeps few at hand, and shares the rest with all others of the process.</summary>
    private sealed class CSegPool(KCPLib context) : Helper(context)
    {
        private readonly PoolByCircleMsgQueue<Segment>? shared =
            context.ClientSide ? null : GlobalSingleThreadPoolInServerHolder.GlobalSingleThreadPoolInServer;

        private readonly Stack<Segment> idle = new();

        private int MostIdle => shared is null ? 128 : 4;

        public Segment PopSegment(ReadOnlySpan<byte> payload)
        {
            if (!idle.TryPop(out var segment))
                segment = shared is null ? new() : Take(shared);
            segment.Fill(Context, payload);
            return segment;
        }

        public void PushSegment(Segment segment)
        {
            segment.ResetBeforeReturnToPool();
            if (idle.Count < MostIdle)
                idle.Push(segment);
            else
                shared?.Return(segment);
        }

        /// <summary>The ring wants one taker at a time; it needn't always be the same thread.</summary>
        private static Segment Take(PoolByCircleMsgQueue<Segment> shared)
        {
            lock (shared)
            {
                shared.Queue.DequeueThreadId = Environment.CurrentManagedThreadId;
                return shared.Alloc();
            }
        }
    }

    private static Func<int, byte[]> BufferAllocInner = NewArray;
    private static Action<byte[]> BufferFreeInner = Forget;

    // What was rented goes back to where it came from, also when others are set meanwhile.
    private readonly Func<int, byte[]> bufferAlloc = BufferAllocInner;
    private readonly Action<byte[]> bufferFree = BufferFreeInner;

    /// <summary>Where engines that are made from now on get their bytes: at least so many. Null is a new array each time.</summary>
    public static Func<int, byte[]>? BufferAlloc
    {
        set => BufferAllocInner = value ?? NewArray;
    }

    /// <summary>Gets back what <see cref="BufferAlloc"/> gave.</summary>
    public static Action<byte[]>? BufferFree
    {
        set => BufferFreeInner = value ?? Forget;
    }

    private static byte[] NewArray(int size) => new byte[size];

    private static void Forget(byte[] array) { }
}
