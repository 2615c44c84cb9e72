/*
 * Cuts messages into segments and keeps each until the other end acknowledges it. Send only fills
 * sendQueue; Update, once something is due, runs a round in which FillWindow numbers queued
 * segments and moves them to underWay, and SendDue transmits the new, the timed out and the
 * overtaken ones. Acknowledge and AcknowledgeBelow take segments out of underWay through Arrived,
 * which gives them back to the pool. underWay stays in ascending order of number, and SendUNA and
 * the window rest on that. Send, Update and Idle call Enter before they touch this state, as the
 * rest works with the time that it sets.
 */
using System.Buffers.Binary;

namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>
    /// The fragment number is a byte that counts down to 0, so 255 fragments carry 254 to 0.
    /// </summary>
    private const int MostFragments = 255;

    private readonly Queue<Segment> sendQueue = new();

    /// <summary>Sent and not acknowledged, by number.</summary>
    private readonly List<Segment> underWay = [];

    private readonly List<(uint Number, uint Time)> acks = [];
    private readonly RoundTrips roundTrips = new();
    private readonly WindowProbe probe = new();
    private CongestionWindow? congestion = new();

    private uint sendWindow = 64;
    private uint remoteWindow = 64;
    private uint sendNext;
    /// <summary>
    /// Never exactly while acks is empty; AddAck sets it and SendAcks resets it.
    /// </summary>
    private uint acksDue = Never;
    /// <summary>
    /// Never switches early resending off; NoDelay turns a 0 into it.
    /// </summary>
    private uint fastResend = Never;
    private uint flushInterval;
    private bool slowTimeouts = true;

    /// <summary>How long acknowledgements may wait for others.</summary>
    public uint ACKFlushInterval { get; set; }

    /// <summary>The lowest number that isn't acknowledged.</summary>
    public uint SendUNA => underWay.Count > 0 ? underWay[0].Number : sendNext;

    /// <summary>Segments that the other end hasn't got yet, as far as known.</summary>
    public int WaitSnd => underWay.Count + sendQueue.Count;

    /// <summary>Bytes of messages that the other end hasn't got yet, as far as known.</summary>
    public int SendingDataSize { get; private set; }

    public int SendQueueCount => sendQueue.Count;
    public int SendBufCount => underWay.Count;
    public int CmdCount => acks.Count;

    /// <summary>Round trips in milliseconds.</summary>
    public (int Min, int Max, int Avg) RTT => (roundTrips.Shortest, roundTrips.Longest, roundTrips.Average);

    public uint FastResend => fastResend;
    public int SendWindow => (int)sendWindow;
    public int ReceiveWindow => receiveWindow;

    public int LastRtt => roundTrips.Last;
    public int SRTT => roundTrips.Smoothed;
    public uint RX_RTO => roundTrips.Timeout;

    /// <summary>
    /// Unsigned arithmetic wraps with the numbers, and the cast makes the result signed: with
    /// SendUNA 10, sendNext 74 and a window of 64 it is 0, and if the window shrinks to 32 it is
    /// -32. Callers therefore test for more than 0. Without a congestion window only the two ends'
    /// windows limit it.
    /// </summary>
    private int SlotsFree => (int)(SendUNA + Math.Min(
        Math.Min(sendWindow, remoteWindow), congestion?.Segments ?? uint.MaxValue) - sendNext);

    /// <summary>Takes a message; the next <see cref="Update"/> sends it.</summary>
    public void Send(ReadOnlySpan<byte> message, ushort appDataSeq)
    {
        Enter();
        if (message.IsEmpty)
            throw new ArgumentException("KCPLib.Send(bufsize不可以为0)");
        // Both checks come before any change, so a refused message leaves the queue and the sizes
        // as they were.
        if (message.Length > MostFragments * MSS)
            throw new ArgumentException("KCPLib.Send(bufsize不可以超过{0})".f0(MostFragments * MSS));
        // The two sizes part later: this one falls in Arrived, queuedSize already in LeftQueue.
        // The latter is also read by other threads, hence the Interlocked.
        SendingDataSize += message.Length;
        Interlocked.Add(ref queuedSize, message.Length);
        // Counts the fragments that follow. With an MSS of 477, 1000 bytes give 999 / 477 = 2, so
        // fragments 2, 1 and 0 with 477, 477 and 46 bytes. Subtracting 1 keeps an exact multiple
        // from getting an empty last fragment.
        for (var left = (message.Length - 1) / MSS; left >= 0; left--)
        {
            var size = Math.Min(MSS, message.Length);
            var segment = segments.Spawn();
            segment.Fill(message[..size], (byte)left, appDataSeq);
            segment.Birth = loop;
            sendQueue.Enqueue(segment);
            message = message[size..];
        }
    }

    /// <summary>Sends what is due.</summary>
    /// <param name="nextFlushTime">When to call again, unless something happens before; or <see cref="Never"/>.</param>
    /// <returns>False when nothing was due.</returns>
    public bool Update(out uint nextFlushTime)
    {
        KCPGlobalOptions.MaybeFailUpdate(clientSide);
        Enter();
        nextFlushTime = NextFlush();
        if (nextFlushTime > now)
            return false;
        Flush();
        // Worked out again, because the round has moved the deadlines.
        nextFlushTime = NextFlush();
        return true;
    }

    /// <summary>Nothing waits for the other end, nor does it wait for anything from here.</summary>
    public bool Idle()
    {
        // Having nothing under way isn't enough: acknowledgements or a window still to be told
        // make NextFlush due as well.
        Enter();
        return WaitSnd == 0 && NextFlush() > now;
    }

    private uint NextFlush()
    {
        if (tellWindow || sendQueue.Count > 0 && SlotsFree > 0)
            return now;
        var next = Math.Min(acksDue, probe.Next);
        foreach (var segment in underWay)
            next = Math.Min(next, IsOvertaken(segment) ? now : segment.ResendAt);
        // A window that closed while something waits has to be asked about.
        return next == Never && remoteWindow == 0 && sendQueue.Count > 0 ? now : next;
    }

    private void Flush()
    {
        loop++;
        SendAcks();
        if (probe.IsDue(remoteWindow, now))
            Add(Command(SegmentCommand.WASK));
        if (tellWindow)
            Add(Command(SegmentCommand.WINS));
        tellWindow = false;
        // Comes before SendDue, so that segments entering the window leave in this same round.
        FillWindow();
        SendDue();
        writer.Flush();
    }

    private void AddAck(uint number, uint time)
    {
        // Only the first acknowledgement sets the deadline; later ones join it without putting it
        // off.
        if (acks.Count == 0)
            acksDue = now + ACKFlushInterval;
        acks.Add((number, time));
    }

    /// <summary>The first in the header of a segment, and as many as fit in its payload.</summary>
    private void SendAcks()
    {
        for (var next = 0; next < acks.Count;)
        {
            var (number, time) = acks[next++];
            // Counted after the first was taken for the header. With three waiting and room
            // enough, the header carries one and the payload two.
            var more = Math.Min(MSS / AckSize, acks.Count - next);
            var payload = Add(
                Command(SegmentCommand.ACK) with { Number = number, Time = time, Length = (ushort)(more * AckSize) });
            for (; more > 0; more--, payload = payload[AckSize..])
            {
                // Add logs only the pair in the header, so those in the payload are logged here.
                Logs?.Segments.Add(new(SegDirection.Send, (byte)SegmentCommand.ACK, 0, 0, 0, acks[next].Number, acks[next].Time, 0, writer.Number));
                BinaryPrimitives.WriteUInt32LittleEndian(payload, acks[next].Number);
                BinaryPrimitives.WriteUInt32LittleEndian(payload[sizeof(uint)..], acks[next++].Time);
            }
        }
        acks.Clear();
        acksDue = Never;
    }

    private SegmentHeader Command(SegmentCommand command) =>
        new(command, 0, FreeSlots, 0, 0, receiveNext, 0, clientSide ? (ushort)UDPMTU : (ushort)0);

    private void FillWindow()
    {
        // The slot is tested first, since a dequeued segment has to be sent. Each number given out
        // uses up a slot and so ends the loop.
        while (SlotsFree > 0 && sendQueue.TryDequeue(out var segment))
        {
            segment.Number = sendNext++;
            underWay.Add(segment);
            LeftQueue(segment);
        }
    }

    private void SendDue()
    {
        bool lost = false, resentEarly = false;
        foreach (var segment in underWay)
        {
            // Has to be tested first: a new segment has a ResendAt of 0 and would pass for lost.
            if (segment.Transmissions == 0)
                segment.Timeout = roundTrips.Timeout;
            else if ((int)(now - segment.ResendAt) >= 0)
            {
                lost = true;
                // The wait grows by a step each time, not by doubling: at a steady round trip
                // timeout of 100 it is 100, 200, 300 when slow, else 100, 150, 200.
                segment.Timeout += slowTimeouts ? roundTrips.Timeout : roundTrips.Timeout / 2;
            }
            else if (IsOvertaken(segment))
                resentEarly = true;
            else
                continue;
            Send(segment);
        }
        congestion?.Sent(resentEarly, lost, sendNext - SendUNA, fastResend, (uint)MSS);
    }

    private Span<byte> Add(in SegmentHeader header, Segment? segment = null, uint sentBefore = 0)
    {
        var payload = writer.Add(header);
        Counters.Sent(header, segment?.Transmissions ?? 0);
        Logs?.Segments.Add(new(
            SegDirection.Send, (byte)header.Command, (byte)(segment?.Transmissions ?? 0), (ushort)roundTrips.Timeout, segment?.Birth ?? 0,
            header.Number, header.Time, sentBefore, writer.Number));
        return payload;
    }

    private void Send(Segment segment)
    {
        // Read before SentAt is overwritten, so that the log can show the gap between two copies;
        // 0 for the first.
        var sentBefore = segment.SentAt;
        // The new copy has to be overtaken afresh before it is resent early again.
        segment.Overtaken = 0;
        segment.SentAt = now;
        segment.ResendAt = now + segment.Timeout;
        var command = segment.Transmissions++ == 0 ? SegmentCommand.PUSH : SegmentCommand.REPUSH;
        segment.Payload.CopyTo(Add(
            new(command, segment.Fragment, FreeSlots, now, segment.Number, receiveNext, (ushort)segment.Length, segment.AppDataSeq), segment, sentBefore));
    }

    /// <summary>
    /// Half the timeout must have passed too, so that a copy that has just left isn't repeated at
    /// once: with a timeout of 100, from 51 ms on.
    /// </summary>
    private bool IsOvertaken(Segment segment) =>
        segment.Overtaken >= fastResend && now - segment.SentAt > segment.Timeout / 2;

    private void AcknowledgeBelow(uint una)
    {
        var count = 0;
        // The signed difference keeps the order when numbers wrap: una 2 is 3 past 4294967295. The
        // segment numbered una itself stays.
        while (count < underWay.Count && (int)(una - underWay[count].Number) > 0)
            Arrived(underWay[count++], SegRemoveType.UNA);
        underWay.RemoveRange(0, count);
    }

    private void Acknowledge(uint number, uint time)
    {
        if ((int)(now - time) is >= 0 and var took)
            roundTrips.Add(took, flushInterval);
        // Numbers outside SendUNA up to sendNext can't be under way, so they mustn't count as
        // overtaking; their round trip has been noted already.
        if ((int)(number - SendUNA) < 0 || (int)(number - sendNext) >= 0)
            return;
        for (var i = 0; i < underWay.Count; i++)
        {
            if (underWay[i].Number == number)
            {
                Arrived(underWay[i], SegRemoveType.ACK);
                underWay.RemoveAt(i);
                return;
            }
            // With 3, 4 and 5 under way, an acknowledgement of 5 raises this for 3 and 4, then
            // removes 5.
            underWay[i].Overtaken++;
        }
    }

    /// <summary>
    /// Callers take the segment out of underWay afterwards, so handlers of the event still see it
    /// counted in WaitSnd. Despawn comes last, because Clear, which the pool was given, sets Length
    /// to 0.
    /// </summary>
    private void Arrived(Segment segment, SegRemoveType reason)
    {
        Logs?.Removed.Add(new(reason, segment.Number, now, loop));
        SendingDataSize -= segment.Length;
        OnDataRemovedFromSndBuf?.Invoke(segment.Length);
        segments.Despawn(segment);
    }
}
