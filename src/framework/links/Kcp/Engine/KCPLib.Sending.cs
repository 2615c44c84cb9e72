namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>Cuts messages into segments, and sends each until it has arrived.</summary>
    private sealed class CSendHelper(KCPLib context) : Helper(context), IDisposable
    {
        private readonly Queue<Segment> waiting = new();

        /// <summary>Sent and not acknowledged, by number.</summary>
        private readonly List<Segment> underWay = [];

        // Other threads read them.
        private volatile int sndQueueDataSize, sndBufDataSize, sentDataSize;

        /// <summary>What stays unanswered is sent again at intervals that grow more slowly.</summary>
        public bool NoDelayOption { get; set; }

        /// <summary>A segment is sent again when so many later ones were acknowledged.</summary>
        public uint FastResend { get; set; } = Never;

        public int SndWinUpLimit { get; set; } = IKCP_WND_SND;
        public uint SendSNNext { get; private set; }
        public uint SendUNA => underWay.Count > 0 ? underWay[0].SendSN : SendSNNext;

        public int SndWinLimit
        {
            get
            {
                var limit = Math.Min(SndWinUpLimit, Context.RemoteReceiveQueueFreeSlots);
                return Context.DisableCogWin ? limit : Math.Min(limit, Context.CogWnd);
            }
        }

        /// <summary>Below zero when the window shrank.</summary>
        public int SndSlotsFree => (int)(SendUNA - SendSNNext) + SndWinLimit;

        public int SndQueueDataSize => sndQueueDataSize;
        public int SndBufDataSize => sndBufDataSize;
        public int SentDataSize => sentDataSize;
        public int QueueCount => waiting.Count;
        public int BufCount => underWay.Count;

        /// <summary>The number of the last message; -1 before the first.</summary>
        public int MaxAppSeq { get; private set; } = -1;
        public int FirstSentAppSeq => underWay.Count > 0 ? underWay[0].AppDataSeq : -1;
        public int FirstWaitingAppSeq => waiting.TryPeek(out var first) ? first.AppDataSeq : -1;

        public void Send(ReadOnlySpan<byte> message, ushort appDataSeq)
        {
            var mss = Context.MSS;
            if (message.IsEmpty)
                throw new ArgumentException("KCPLib.Send(bufsize不可以为0)");
            if (message.Length > MostFragments * mss)
                throw new ArgumentException("KCPLib.Send(bufsize不可以超过{0})".f0(MostFragments * mss));
            MaxAppSeq = appDataSeq;
            sndQueueDataSize += message.Length;
            for (var left = (message.Length - 1) / mss; left >= 0; left--)
            {
                var size = Math.Min(mss, message.Length);
                var segment = Context.SegPool.PopSegment(message[..size]);
                (segment.frg, segment.AppDataSeq, segment.BirthLoop) = ((byte)left, appDataSeq, (uint)Context.LoopNo);
                waiting.Enqueue(segment);
                message = message[size..];
            }
        }

        /// <summary>When something here has to leave.</summary>
        public uint NextFlushTime()
        {
            if (waiting.Count > 0 && SndSlotsFree > 0)
                return Context.Current;
            var next = Never;
            foreach (var segment in underWay)
                next = Math.Min(next, IsOvertaken(segment) ? Context.Current : segment.resendts);
            return next;
        }

        public void TryMoveSendSegFromQueueToBuf()
        {
            while (SndSlotsFree > 0 && waiting.TryDequeue(out var segment))
            {
                segment.SendSN = SendSNNext++;
                underWay.Add(segment);
                sndQueueDataSize -= segment.len;
                sndBufDataSize += segment.len;
                Context.OnSndQueueShorteded();
            }
        }

        public void TryOutputSendBuffer()
        {
            bool lost = false, resentEarly = false;
            foreach (var segment in underWay)
            {
                if (segment.xmit == 0)
                {
                    segment.SendReason = SendReasonEnum.FIRST;
                    segment.rto = Context.RX_RTO;
                }
                else if ((int)(Context.Current - segment.resendts) >= 0)
                {
                    lost = true;
                    segment.SendReason = SendReasonEnum.LOST;
                    segment.LastRTO = segment.rto;
                    segment.rto += NoDelayOption ? Context.RX_RTO / 2 : Context.RX_RTO;
                }
                else if (IsOvertaken(segment))
                {
                    resentEarly = true;
                    segment.SendReason = SendReasonEnum.FASTACK;
                }
                else
                    continue;
                Send(segment);
            }
            if (!Context.DisableCogWin)
                Context.CogWinHeler.UpdateCogWinInFlush(resentEarly, lost);
        }

        /// <summary>The other end has everything below that number.</summary>
        public void RemoveSendSegmentsFromSendBuffer_ResetUNA(uint unaRemote)
        {
            var count = 0;
            while (count < underWay.Count && (int)(unaRemote - underWay[count].SendSN) > 0)
                Arrived(underWay[count++], SegRemoveType.UNA);
            underWay.RemoveRange(0, count);
        }

        /// <summary>The other end has this one. Those before it were overtaken.</summary>
        public void RemoveSendSegment_AddFastACK_ByRemoteAckSN(uint snAcked)
        {
            if ((int)(snAcked - SendUNA) < 0 || (int)(snAcked - SendSNNext) >= 0)
                return;
            for (var i = 0; i < underWay.Count; i++)
            {
                if (underWay[i].SendSN == snAcked)
                {
                    Arrived(underWay[i], SegRemoveType.ACK);
                    underWay.RemoveAt(i);
                    return;
                }
                underWay[i].fastack++;
            }
        }

        public void Dispose()
        {
            foreach (var segment in waiting.Concat(underWay))
                Context.SegPool.PushSegment(segment);
            waiting.Clear();
            underWay.Clear();
        }

        private void Send(Segment segment)
        {
            segment.fastack = 0;
            segment.previousTS = segment.ts;
            segment.ts = Context.Current;
            segment.resendts = segment.ts + segment.rto;
            var cmd = segment.xmit++ == 0 ? IKCP_CMD_PUSH : IKCP_CMD_REPUSH;
            Context.OutputHelper.Add(
                new(cmd, segment.frg, Context.InputHelper.FreeSlots, segment.ts, segment.SendSN, Context.ReceiveNext, (ushort)segment.len, segment.AppDataSeq),
                segment.Payload, segment);
        }

        private bool IsOvertaken(Segment segment) =>
            segment.fastack >= FastResend && Context.Current - segment.ts > segment.rto / 2;

        private void Arrived(Segment segment, SegRemoveType reason)
        {
            Context.TryAddSegRemoveLog(segment.SendSN, reason);
            sndBufDataSize -= segment.len;
            sentDataSize += segment.len;
            Context.OnDataRemovedFromSndBuf?.Invoke(segment.len);
            Context.SegPool.PushSegment(segment);
        }
    }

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

    /// <summary>While the other end takes nothing, asks it again and again, ever more seldom; and tells it when it asks.</summary>
    private sealed class CProbehelper(KCPLib context) : Helper(context)
    {
        private uint wait, nextAsk = Never;
        private bool answers;

        public uint NextSendTime => answers ? Context.Current : nextAsk;

        /// <summary>The other end gets to know how much it may send.</summary>
        public void AnswerRemote() => answers = true;

        public void TryOutputProbe()
        {
            if (IsTimeToAsk())
                Context.CmdHelper.Output(IKCP_CMD_WASK);
            if (answers)
                Context.CmdHelper.Output(IKCP_CMD_WINS);
            answers = false;
        }

        private bool IsTimeToAsk()
        {
            if (Context.RemoteReceiveQueueFreeSlots != 0)
            {
                (wait, nextAsk) = (0, Never);
                return false;
            }
            var first = wait == 0;
            if (!first && (int)(Context.Current - nextAsk) < 0)
                return false;
            wait = first ? IKCP_PROBE_INIT : Math.Min(wait + wait / 2, IKCP_PROBE_LIMIT);
            nextAsk = Context.Current + wait;
            return !first;
        }
    }
}

/// <summary>Why a segment left.</summary>
internal enum SendReasonEnum
{
    NONE = 0,
    FIRST = 1,

    /// <summary>No acknowledgement came in time.</summary>
    LOST = 2,

    /// <summary>Later ones were acknowledged.</summary>
    FASTACK = 3,
}
