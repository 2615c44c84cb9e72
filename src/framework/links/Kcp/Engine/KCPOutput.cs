namespace KXFrameWork.Net;

/// <summary>Sends the segments of one datagram. They are only there during the call.</summary>
/// <param name="number">Of the datagram, from 0.</param>
public delegate void KCPOutput(uint number, ReadOnlySpan<byte> segments);
