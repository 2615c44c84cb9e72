/*
 * Takes datagrams apart on arrival and puts messages together for reading. Input checks and
 * handles the segments one after another: acknowledgements and the remote window go to the sending
 * side, data goes into early, sorted by number. MoveReady shifts what follows without a gap into
 * received, from which PeekSize and Recv take whole messages. receiveNext is the number awaited
 * next; numbers are ordered by signed difference, so they may wrap.
 */
using System.Buffers.Binary;

namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>Number and time.</summary>
    private const int AckSize = 8;

    /// <summary>Arrived before one that is still missing, by number.</summary>
    private readonly List<Segment> early = [];

    /// <summary>In order, until their message is read.</summary>
    private readonly Queue<Segment> received = new();

    private int receiveWindow = 64;
    private uint receiveNext;
    private bool tellWindow;

    /// <summary>
    /// Counts what waits to be read; segments in early take no slot.
    /// </summary>
    private ushort FreeSlots => (ushort)Math.Max(0, receiveWindow - received.Count);

    /// <summary>The segments of a datagram.</summary>
    /// <param name="number">The sender's, for the logs.</param>
    /// <exception cref="DataInvalidException">Something else came; the segments before it count.</exception>
    public void Input(ReadOnlySpan<byte> data, uint number = 0)
    {
        KCPGlobalOptions.MaybeFailInput(clientSide);
        Enter();
        if (data.Length < SegmentHeader.Size)
            throw new DataInvalidException("Input的data小于{0}".f0(SegmentHeader.Size));
        var unaBefore = SendUNA;
        while (data.Length > 0)
        {
            var header = Check(data);
            data = data[SegmentHeader.Size..];
            Counters.Received(header);
            Note(header, number);
            Take(header, data[..header.Length], number);
            data = data[header.Length..];
        }
        // Once for a datagram, however many segments it confirmed.
        if ((int)(SendUNA - unaBefore) > 0)
            congestion?.Acknowledged(remoteWindow, (uint)MSS);
    }

    /// <summary>The size of the next message, or -1.</summary>
    public int PeekSize()
    {
        // Fragments count down to 0, so the first tells how many follow: 2, 1, 0 needs three here,
        // and with two, 2 <= 2 gives -1.
        if (!received.TryPeek(out var first) || received.Count <= first.Fragment)
            return -1;
        var size = 0;
        foreach (var segment in received)
        {
            size += segment.Length;
            if (segment.Fragment == 0)
                break;
        }
        return size;
    }

    /// <summary>The size of the message that is read; -1 when none waits, -2 when a part of it is missing.</summary>
    public int Recv(Span<byte> buffer)
    {
        Enter();
        if (received.Count == 0)
            return -1;
        var size = PeekSize();
        if (size < 0)
            return -2;
        // Thrown before a segment is taken out, so the message stays for another try.
        if (buffer.Length < size)
            throw new ArgumentException("KCPLib.Recv(buffer的长度{0}小于应该的值{1}".f0(buffer.Length, size));

        var wasFull = FreeSlots == 0;
        for (var last = false; !last && received.TryDequeue(out var segment);)
        {
            segment.Payload.CopyTo(buffer);
            buffer = buffer[segment.Length..];
            last = segment.Fragment == 0;
            segments.Despawn(segment);
        }
        // Reading frees slots, so segments held back in early can follow. If the queue was full
        // and has room now, the sender needs to hear it, or it may go on waiting.
        MoveReady();
        tellWindow |= wasFull && FreeSlots > 0;
        return size;
    }

    private static SegmentHeader Check(ReadOnlySpan<byte> data)
    {
        if (data.Length < SegmentHeader.Size)
            throw new DataInvalidException("Input的data尾部小于{0}".f0(SegmentHeader.Size));
        var header = SegmentHeader.Read(data);
        var rest = data.Length - SegmentHeader.Size;
        if (header.Length > rest)
            throw new DataInvalidException("Input的包头指示长度大于{0} buff长度 {1}".f0(header.Length, rest));
        if (!Enum.IsDefined(header.Command))
            throw new DataInvalidException("Input的包头的CMD不认识{0}".f0((int)header.Command));
        return header;
    }

    private void Note(in SegmentHeader header, uint datagram) => Logs?.Segments.Add(new(
        SegDirection.Recv, (byte)header.Command, 0, (ushort)roundTrips.Timeout, 0, header.Number, header.Time, 0, datagram));

    private void Take(in SegmentHeader header, ReadOnlySpan<byte> payload, uint datagram)
    {
        // Window and Una are taken from data segments too, not just from acknowledgements.
        remoteWindow = header.Window;
        AcknowledgeBelow(header.Una);
        if (header.IsData)
        {
            TakeData(header, payload);
            return;
        }
        // In segments without data, the server side reads AppDataSeq as the datagram size to grow
        // to.
        if (!clientSide)
            IncUDPPacketMTUTo(header.AppDataSeq);
        if (header.Command == SegmentCommand.WASK)
            tellWindow = true;
        if (header.Command != SegmentCommand.ACK)
            return;
        // The first pair lies in the header, more follow in the payload: 24 bytes hold three, so
        // four are confirmed. A rest below 8 bytes is ignored.
        Acknowledge(header.Number, header.Time);
        for (; payload.Length >= AckSize; payload = payload[AckSize..])
        {
            var (number, time) = (BinaryPrimitives.ReadUInt32LittleEndian(payload), BinaryPrimitives.ReadUInt32LittleEndian(payload[sizeof(uint)..]));
            Logs?.Segments.Add(new(SegDirection.Recv, (byte)SegmentCommand.ACK, 0, 0, 0, number, time, 0, datagram));
            Acknowledge(number, time);
        }
    }

    private void TakeData(in SegmentHeader header, ReadOnlySpan<byte> payload)
    {
        // With receiveNext 4294967295, number 1 is 2 ahead. What lies beyond the window is dropped
        // without an acknowledgement.
        var ahead = (int)(header.Number - receiveNext);
        if (ahead >= receiveWindow)
            return;
        // Also what is here already: its acknowledgement may have been lost.
        AddAck(header.Number, header.Time);
        if (ahead < 0)
            return;

        // Searched from the end: with 5, 6, 9 in early, 7 goes to place 2. An equal number just
        // before the place is a duplicate.
        var place = early.Count;
        while (place > 0 && (int)(early[place - 1].Number - header.Number) > 0)
            place--;
        if (place > 0 && early[place - 1].Number == header.Number)
            return;
        var segment = segments.Spawn();
        segment.Fill(payload, header.Fragment, header.AppDataSeq);
        segment.Number = header.Number;
        early.Insert(place, segment);
        MoveReady();
    }

    private void MoveReady()
    {
        var count = 0;
        // Stops at a gap or a full queue: awaiting 5 with 5, 6, 8 in early moves two, and 8 stays
        // until 7 comes.
        while (count < early.Count && early[count].Number == receiveNext && FreeSlots > 0)
        {
            received.Enqueue(early[count++]);
            receiveNext++;
        }
        early.RemoveRange(0, count);
    }
}
