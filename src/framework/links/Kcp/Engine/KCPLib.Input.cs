using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>Puts in order what arrives, and keeps it until it is read.</summary>
    private sealed class CInputHelper(KCPLib context) : Helper(context), IDisposable
    {
        /// <summary>Arrived before one that is still missing, by number.</summary>
        private readonly List<Segment> early = [];

        /// <summary>In order, until their message is read.</summary>
        private readonly Queue<Segment> received = new();

        private Segment? last;

        public int RcvWinUpLimit { get; set; } = IKCP_WND_RCV_DEFAULT;

        /// <summary>As the other end said last.</summary>
        public int RemoteReceiveQueueFreeSlots { get; private set; } = IKCP_WND_RCV_DEFAULT;

        /// <summary>Everything below this number is here.</summary>
        public uint ReceiveNext { get; private set; }

        public uint BufferedMax { get; private set; }
        public uint ReceivedMax { get; private set; }
        public int CurrentRcvAppSeq { get; private set; }
        public int CurrentRcvAppSeqTotal { get; private set; } = -1;
        public int EarlyCount => early.Count;
        public int ReceivedCount => received.Count;
        public int ExpectCurrentAppSegCount => received.Count == 0 ? -1 : last!.frg;
        public ushort FreeSlots => (ushort)Math.Max(0, RcvWinUpLimit - received.Count);

        public void Input(ReadOnlySpan<byte> data, uint udpSeq)
        {
            if (data.Length < IKCP_OVERHEAD)
                throw new DataInvalidException("Input的data小于{0}".f0(IKCP_OVERHEAD));
            var tracer = Context.GetTraceLogger?.Invoke();
            var unaBefore = Context.SendUNA;
            while (data.Length > 0)
            {
                var header = Check(data);
                var payload = data.Slice(IKCP_OVERHEAD, header.len);
                Context.CountReceived(header);
                Context.TryAddSegRecvLog(header, udpSeq);
                RemoteReceiveQueueFreeSlots = header.wnd;
                Context.SendHelper.RemoveSendSegmentsFromSendBuffer_ResetUNA(header.una);
                var added = header.IsData && TakeData(header, payload);
                if (!header.IsData)
                    TakeCommand(header, payload, udpSeq);
                if (tracer is not null)
                    Context.TraceReceived(tracer, header, data, added);
                data = data[(IKCP_OVERHEAD + header.len)..];
            }
            if (!Context.DisableCogWin)
                Context.CogWinHeler.UpdateCogWinInInput(unaBefore);
        }

        public int PeekSize()
        {
            if (!received.TryPeek(out var first) || received.Count <= first.frg)
                return -1;
            var size = 0;
            foreach (var segment in received)
            {
                size += segment.len;
                if (segment.frg == 0)
                    break;
            }
            return size;
        }

        public int Recv(Span<byte> buffer)
        {
            if (received.Count == 0)
                return -1;
            var size = PeekSize();
            if (size < 0)
                return -2;
            if (buffer.Length < size)
                throw new ArgumentException("KCPLib.Recv(buffer的长度{0}小于应该的值{1}".f0(buffer.Length, size));

            var wasFull = FreeSlots == 0;
            for (var ended = false; !ended && received.TryDequeue(out var segment);)
            {
                segment.Payload.CopyTo(buffer);
                buffer = buffer[segment.len..];
                ended = segment.frg == 0;
                Context.SegPool.PushSegment(segment);
            }
            TryMoveSegsFromBufToQueue();
            if (wasFull && FreeSlots > 0)
                Context.Probehelper.AnswerRemote();
            return size;
        }

        public void Dispose()
        {
            foreach (var segment in early.Concat(received))
                Context.SegPool.PushSegment(segment);
            early.Clear();
            received.Clear();
        }

        private static SegmentHeader Check(ReadOnlySpan<byte> data)
        {
            if (data.Length < IKCP_OVERHEAD)
                throw new DataInvalidException("Input的data尾部小于{0}".f0(IKCP_OVERHEAD));
            var header = SegmentHeader.DecodeHeader(data);
            var rest = data.Length - IKCP_OVERHEAD;
            if (header.len > rest)
                throw new DataInvalidException("Input的包头指示长度大于{0} buff长度 {1}".f0(header.len, rest));
            if (header.cmd is < IKCP_CMD_PUSH or > IKCP_CMD_REPUSH)
                throw new DataInvalidException("Input的包头的CMD不认识{0}".f0(header.cmd));
            return header;
        }

        private void TakeCommand(in SegmentHeader header, ReadOnlySpan<byte> payload, uint udpSeq)
        {
            Context.TryIncUDPPacketMTUToIfServerSide(header.AppDataSeq);
            if (header.cmd == IKCP_CMD_WASK)
                Context.Probehelper.AnswerRemote();
            if (header.cmd != IKCP_CMD_ACK)
                return;
            ProcessACK(header.sn, header.ts);
            for (; payload.Length >= CCmdHelper.AckSize; payload = payload[CCmdHelper.AckSize..])
            {
                var (sn, ts) = (BinaryPrimitives.ReadUInt32LittleEndian(payload), BinaryPrimitives.ReadUInt32LittleEndian(payload[sizeof(uint)..]));
                Context.TryAddAckSegLog(SegDirection.Recv, sn, ts, udpSeq);
                ProcessACK(sn, ts);
            }
        }

        private void ProcessACK(uint sn, uint ts)
        {
            if ((int)(Context.Current - ts) is >= 0 and var rtt)
                Context.RTOHelper.Update(rtt);
            Context.SendHelper.RemoveSendSegment_AddFastACK_ByRemoteAckSN(sn);
        }

        /// <returns>False when it was here before, or doesn't fit.</returns>
        private bool TakeData(in SegmentHeader header, ReadOnlySpan<byte> payload)
        {
            ReceivedMax = Math.Max(ReceivedMax, header.sn);
            var ahead = (int)(header.sn - ReceiveNext);
            if (ahead >= RcvWinUpLimit)
            {
                Context.SegCountOutOfRevcWnd++;
                return false;
            }
            // Also what is here already: its acknowledgement may have been lost.
            Context.CmdHelper.AddAck(header.sn, header.ts);
            if (ahead < 0)
                return false;

            var place = early.Count;
            while (place > 0 && (int)(early[place - 1].SendSN - header.sn) > 0)
                place--;
            if (place > 0 && early[place - 1].SendSN == header.sn)
                return false;
            var segment = Context.SegPool.PopSegment(payload);
            (segment.SendSN, segment.frg, segment.AppDataSeq) = (header.sn, header.frg, header.AppDataSeq);
            early.Insert(place, segment);
            BufferedMax = Math.Max(BufferedMax, header.sn);
            TryMoveSegsFromBufToQueue();
            return true;
        }

        private void TryMoveSegsFromBufToQueue()
        {
            var count = 0;
            while (count < early.Count && early[count].SendSN == ReceiveNext && FreeSlots > 0)
            {
                var segment = early[count++];
                CountMessage(segment);
                received.Enqueue(last = segment);
                ReceiveNext++;
            }
            early.RemoveRange(0, count);
        }

        /// <summary>For people who look at the link's state: which message comes next, and how much of it is here.</summary>
        private void CountMessage(Segment segment)
        {
            if (segment.frg == 0)
                (CurrentRcvAppSeq, CurrentRcvAppSeqTotal) = ((ushort)(segment.AppDataSeq + 1), -1);
            else if (received.Count == 0 || CurrentRcvAppSeq != last!.AppDataSeq)
                CurrentRcvAppSeqTotal = segment.frg + 1;
        }
    }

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
