namespace KXFrameWork.Net;

/// <summary>A segment that left, with the datagram that carried it.</summary>
/// <param name="BirthIndex">Its place in the sender's log.</param>
public readonly record struct CombinedSegLog(int BirthIndex, SegRecord SegRecord, UDPSendRecvRecord UDPSendRecvRecord);
