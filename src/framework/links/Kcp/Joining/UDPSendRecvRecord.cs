namespace KXFrameWork.Net;

/// <summary>A datagram from one end to the other.</summary>
/// <param name="UDPRecvSeq">Its number at the receiver, from 1; 0 when it got lost.</param>
public readonly record struct UDPSendRecvRecord(uint UDPSendTS, uint LoopNo, int UDPRecvSeq, UDPRecvRecord UDPRecv);
