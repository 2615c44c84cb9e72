namespace Merrow.Test;

public sealed class TCPClientSockFactory : SingletonI<TCPClientSockFactory, ITCPClientFactory>, ITCPClientFactory
{
    public ITCPClient Create(string host, int port) => new TCPClientBySock(host, port);
}
