namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>Packs whole segments into as few datagrams as their size allows, and numbers the datagrams.</summary>
    private sealed class COutputHelper(KCPLib context, KCPOutput output) : Helper(context), IDisposable
    {
        private byte[] buffer = [];
        private int used;

        /// <summary>The number of the datagram that carries the last segment.</summary>
        public uint UDPSeq { get; private set; }

        /// <summary>For the engine's new packet size. Only between flushes.</summary>
        public void Resize()
        {
            Dispose();
            buffer = Context.bufferAlloc(Context.MTU);
        }

        /// <param name="segment">What the data came from; a command has none.</param>
        public void Add(in SegmentHeader header, ReadOnlySpan<byte> payload, Segment? segment = null)
        {
            var size = IKCP_OVERHEAD + payload.Length;
            if (used + size > Context.MTU)
                Flush();
            var place = buffer.AsSpan(used, size);
            used += size;
            header.EncodeHeader(place);
            payload.CopyTo(place[IKCP_OVERHEAD..]);
            Context.CountSent(header, segment?.xmit ?? 0);
            Context.TryAddSegSendLog(header, segment, UDPSeq);
            if (Context.GetTraceLogger?.Invoke() is { } tracer)
                Context.TraceSent(tracer, header, place, segment);
        }

        public void Flush()
        {
            if (used == 0)
                return;
            var size = used;
            used = 0;
            output(UDPSeq++, buffer.AsSpan(0, size));
        }

        public void Dispose()
        {
            if (buffer.Length > 0)
                Context.bufferFree(buffer);
            buffer = [];
        }
    }
}
