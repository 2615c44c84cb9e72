namespace KXFrameWork.Net;

/// <summary>One time that a segment left, until its sender knew that it had arrived.</summary>
public record struct ComplexSegLog
{
    /// <summary>The segment's place in the sender's log.</summary>
    public int BirthIndex { get; init; }

    // As the segment left, see SegRecord.
    public uint BirthLoop { get; init; }
    public byte Xmit { get; init; }
    public ushort SentRTO { get; init; }
    public uint SendSN { get; init; }
    public uint TS { get; init; }
    public uint LastTS { get; init; }

    /// <summary>The datagram that carried it.</summary>
    public UDPSendRecvRecord UDPSendRecvRecord { get; init; }

    /// <summary>The datagram with its acknowledgement.</summary>
    public UDPSendRecvRecord UDPSendRecvRecord1 { get; init; }

    /// <summary>The sender's time-out when it heard that.</summary>
    public ushort ACKRTO { get; set; }

    /// <summary>The acknowledgement's number at the sender, from 1; 0 when none came.</summary>
    public int ACKRecvSeq { get; set; }

    // From when on the sender needed it no longer.
    public SegRemoveType RemoveReason { get; set; }
    public uint RemoveTS { get; set; }
    public uint RemoveLoop { get; set; }
}
