using System.Net.Sockets;

namespace Merrow.Test;

/// <summary>One of the ways to use a socket.</summary>
public interface ITCPClient : IDisposable
{
    Socket Socket { get; }
    void Connect();
    void Send(ReadOnlySpan<byte> data);

    /// <returns>0 when the other side has closed.</returns>
    int Receive(Span<byte> buffer);
}
