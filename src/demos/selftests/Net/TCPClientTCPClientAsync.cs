namespace Merrow.Test;

/// <summary>The stream's asynchronous half, which the caller waits for.</summary>
public sealed class TCPClientTCPClientAsync(string host, int port) : TCPClientByTCPClient(host, port)
{
    public override void Send(ReadOnlySpan<byte> data) => Stream.WriteAsync(data.ToArray()).AsTask().GetAwaiter().GetResult();

    public override int Receive(Span<byte> buffer)
    {
        var bytes = new byte[buffer.Length];
        var count = Stream.ReadAsync(bytes).AsTask().GetAwaiter().GetResult();
        bytes.AsSpan(0, count).CopyTo(buffer);
        return count;
    }
}
