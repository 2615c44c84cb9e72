using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace MLib;

/// <summary>
/// Asks a host whether it is there, over IPv4 and without the platform's own ping, which not every device has. Platforms
/// may allow this to privileged programs only. For one thread at a time.
/// </summary>
public sealed partial class KXPing
{
    private const int MaxIPHeader = 60;

    // Tells the answers apart that all pingers of the device get.
    private readonly ushort identifier = (ushort)RandomNumberGenerator.GetInt32(ushort.MaxValue + 1);

    /// <param name="timeout">In milliseconds.</param>
    public KXPingReply Send(string hostNameOrAddress, int timeout, byte[] buffer) =>
        Send(hostNameOrAddress, timeout, buffer, new PingOptions());

    /// <inheritdoc cref="Send(string, int, byte[])"/>
    public KXPingReply Send(string hostNameOrAddress, int timeout, byte[] buffer, PingOptions? options) => Send(
        NetUtilsG.GetIPV4(hostNameOrAddress)
            ?? throw new NotSupportedException($"当前环境无法解析到IPV4网络。[{hostNameOrAddress}]"),
        timeout, buffer, options);

    /// <inheritdoc cref="Send(string, int, byte[])"/>
    public KXPingReply Send(IPAddress address, int timeout, byte[] buffer, PingOptions? options)
    {
        if (address.AddressFamily != AddressFamily.InterNetwork)
            throw new NotSupportedException($"目前只支持IPV4的PING。[{address.AddressFamily}]");

        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Raw, ProtocolType.Icmp);
        if (options is not null)
        {
            socket.DontFragment = options.DontFragment;
            socket.Ttl = (short)options.Ttl;
        }
        var request = new IcmpMessage((byte)IcmpV4Type.ICMP4_ECHO_REQUEST, 0, identifier, 0, buffer).GetBytes();
        socket.SendTimeout = timeout;
        socket.SendBufferSize = request.Length;
        socket.SendTo(request, new IPEndPoint(address, 0));
        return WaitForReply(socket, address, timeout, new byte[MaxIPHeader + request.Length], options);
    }

    private KXPingReply WaitForReply(Socket socket, IPAddress address, int timeout, byte[] packet, PingOptions? options)
    {
        var clock = Stopwatch.StartNew();
        for (var left = timeout; left > 0; left = timeout - (int)clock.ElapsedMilliseconds)
        {
            socket.ReceiveTimeout = left;
            if (!TryReceive(socket, packet, out var size, out var from))
                break;
            if (from.Equals(address) && TryRead(packet, size) is { } reply)
                return new(address, reply.Data, options, clock.ElapsedMilliseconds, reply.IPStatus);
        }
        return new(null, [], options, 0, IPStatus.TimedOut);
    }

    private static bool TryReceive(Socket socket, byte[] packet, out int size, out IPAddress from)
    {
        EndPoint remote = new IPEndPoint(IPAddress.Any, 0);
        try
        {
            size = socket.ReceiveFrom(packet, ref remote);
            from = ((IPEndPoint)remote).Address;
            return true;
        }
        catch (SocketException e)
        {
            if (e.SocketErrorCode != SocketError.TimedOut)
                throw new NotSupportedException($"非预期错误: {e.SocketErrorCode}", e);
            (size, from) = (0, IPAddress.None);
            return false;
        }
    }

    /// <summary>The message in a packet, if it answers this pinger.</summary>
    private IcmpMessage? TryRead(byte[] packet, int size)
    {
        var header = (packet[0] & 0xF) * 4;
        if (size < header + IcmpMessage.HeaderSize)
            return null;
        var message = new IcmpMessage(packet, header, size - header);
        // The device may hear its own request.
        return message.Identifier == identifier && message.Type != (byte)IcmpV4Type.ICMP4_ECHO_REQUEST ? message : null;
    }
}
