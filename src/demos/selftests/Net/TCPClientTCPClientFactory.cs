namespace Merrow.Test;

public sealed class TCPClientTCPClientFactory : SingletonI<TCPClientTCPClientFactory, ITCPClientFactory>, ITCPClientFactory
{
    public ITCPClient Create(string host, int port) => new TCPClientByTCPClient(host, port);
}
