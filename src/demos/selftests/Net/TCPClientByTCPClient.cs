using System.Net.Sockets;

namespace Merrow.Test;

/// <summary>A stream over the socket.</summary>
public class TCPClientByTCPClient(string host, int port) : ITCPClient
{
    private readonly TcpClient client = new();

    public Socket Socket => client.Client;
    protected NetworkStream Stream => client.GetStream();

    public void Connect()
    {
        client.Connect(host, port);
        TCPClientBySock.SetSockOptions(Socket);
    }

    public virtual void Send(ReadOnlySpan<byte> data) => Stream.Write(data);
    public virtual int Receive(Span<byte> buffer) => Stream.Read(buffer);

    public void Dispose()
    {
        client.Dispose();
        GC.SuppressFinalize(this);
    }
}
