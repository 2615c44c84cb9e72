namespace KXFrameWork.Net;

/// <summary>One time that a segment left, until its sender knew that it had arrived.</summary>
/// <param name="Sent">With the datagram that carried it.</param>
/// <param name="BirthIndex">Its place in the sender's log.</param>
/// <param name="Data">That datagram.</param>
/// <param name="Ack">The datagram with the acknowledgement.</param>
/// <param name="ACKRecvSeq">The how manieth acknowledgement it was for the sender, from 1; 0 when none came.</param>
public readonly record struct ComplexSegLog(
    int BirthIndex, SegRecord Sent, UDPSendRecvRecord Data, UDPSendRecvRecord Ack, ushort ACKRTO, int ACKRecvSeq, SegRemoveRecord Removed);
