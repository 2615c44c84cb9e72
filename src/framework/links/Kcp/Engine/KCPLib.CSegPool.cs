namespace KXFrameWork.Net;

partial class KCPLib
{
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
}
