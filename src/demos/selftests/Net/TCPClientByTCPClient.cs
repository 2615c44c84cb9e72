using System.Net.Sockets;

namespace Merrow.Test;

/// <summary>A stream over the socket.</summary>
/// <param name="useAsync">Uses the stream's asynchronous half.</param>
public sealed class TCPClientByTCPClient(string host, int port, bool useAsync) : ITCPClient
{
    private readonly TcpClient client = new();

    public Socket Socket => client.Client;

    public void Connect()
    {
        client.Connect(host, port);
        TCPClientBySock.SetSockOptions(Socket);
    }

    public void Send(ReadOnlySpan<byte> data)
    {
        if (useAsync)
            client.GetStream().WriteAsync(data.ToArray()).AsTask().GetAwaiter().GetResult();
        else
            client.GetStream().Write(data);
    }

    public int Receive(Span<byte> buffer)
    {
        if (!useAsync)
            return client.GetStream().Read(buffer);
        var bytes = new byte[buffer.Length];
        var count = client.GetStream().ReadAsync(bytes).AsTask().GetAwaiter().GetResult();
        bytes.AsSpan(0, count).CopyTo(buffer);
        return count;
    }

    public void Dispose() => client.Dispose();
}
