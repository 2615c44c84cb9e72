namespace KXFrameWork.Net;

/// <summary>How a client introduces itself.</summary>
/// <param name="ServerEndPoint">As the client addresses it.</param>
/// <param name="DisplayName">A number to know the link by in logs.</param>
/// <param name="TraceMe">Asks the server to log all about this link.</param>
/// <param name="SendlogMaxSize">Bytes that the client keeps of its log of segments.</param>
/// <param name="UdpRecvRecordLength">Bytes that the client keeps of its log of datagrams.</param>
/// <param name="ClockBase">When the link was born, in UTC.</param>
/// <param name="AppData">For the room.</param>
public sealed record HandShake1Data(
    string ServerEndPoint, uint DisplayName, bool TraceMe, int SendlogMaxSize, int UdpRecvRecordLength, DateTime ClockBase,
    ReadOnlyMemory<byte> AppData);
