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
}
