using System.Runtime.InteropServices;

namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>Sends what isn't data. Acknowledgements wait for each other and leave together.</summary>
    private sealed class CCmdHelper(KCPLib context) : Helper(context)
    {
        /// <summary>Number and time.</summary>
        public const int AckSize = 8;

        /// <summary>As they travel: the number and the time of each, one after the other.</summary>
        private readonly List<uint> acks = [];

        private uint acksDue = Never;

        public int AckCount => acks.Count / 2;
        public uint NextSendTime => Math.Min(acksDue, Context.Probehelper.NextSendTime);

        public void AddAck(uint sn, uint ts)
        {
            if (acks.Count == 0)
                acksDue = Context.Current + Context.ACKFlushInterval;
            acks.Add(sn);
            acks.Add(ts);
        }

        public void TryOutputAllCmds()
        {
            TryOutputAcks();
            Context.Probehelper.TryOutputProbe();
        }

        public void Output(byte cmd) => Context.OutputHelper.Add(Header(cmd), []);

        /// <summary>The first in the header of a segment, and as many as fit in its payload.</summary>
        private void TryOutputAcks()
        {
            for (var left = CollectionsMarshal.AsSpan(acks); !left.IsEmpty;)
            {
                var more = left[2..Math.Min(left.Length, 2 + Context.MSS / AckSize * 2)];
                Context.OutputHelper.Add(
                    Header(IKCP_CMD_ACK) with { sn = left[0], ts = left[1], len = (ushort)(more.Length * sizeof(uint)) }, MemoryMarshal.AsBytes(more));
                left = left[(2 + more.Length)..];
                for (; !more.IsEmpty; more = more[2..])
                    Context.TryAddAckSegLog(SegDirection.Send, more[0], more[1], Context.OutputHelper.UDPSeq);
            }
            acks.Clear();
            acksDue = Never;
        }

        private SegmentHeader Header(byte cmd) => new(
            cmd, 0, Context.InputHelper.FreeSlots, 0, 0, Context.ReceiveNext, 0, Context.ClientSide ? (ushort)Context.UDPMTU : (ushort)0);
    }
}
