namespace KXFrameWork.Net;

/// <summary>A datagram from one end to the other.</summary>
/// <param name="UDPRecvSeq">The how manieth it was there, from 1; 0 when it got lost.</param>
public readonly record struct UDPSendRecvRecord(uint UDPSendTS, uint LoopNo, int UDPRecvSeq, UDPRecvRecord UDPRecv);
