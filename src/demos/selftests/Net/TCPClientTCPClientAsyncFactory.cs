namespace Merrow.Test;

public sealed class TCPClientTCPClientAsyncFactory : SingletonI<TCPClientTCPClientAsyncFactory, ITCPClientFactory>, ITCPClientFactory
{
    public ITCPClient Create(string host, int port) => new TCPClientTCPClientAsync(host, port);
}
