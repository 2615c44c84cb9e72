namespace KXFrameWork.Net;

/// <summary>Where a server is. It travels as JSON.</summary>
public sealed class SimpleServerEndPoint
{
    public SimpleServerEndPoint() { }

    public SimpleServerEndPoint(string ip, ushort port) => (InternetIP, InternetPort) = (ip, port);

    /// <summary>An address or the name of a host.</summary>
    public string? InternetIP { get; set; }
    public ushort InternetPort { get; set; }
}
