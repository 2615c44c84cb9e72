using System.Buffers.Binary;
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
public sealed class KXPing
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

    /// <summary>Type, code, checksum, identifier, sequence, and data behind that.</summary>
    public sealed class IcmpMessage
    {
        internal const int HeaderSize = 8;
        private const int ChecksumAt = 2;
        private const int IdentifierAt = 4;
        private const int SequenceAt = 6;

        private readonly byte[] bytes;

        public IcmpMessage(byte type, byte code, ushort identifier, ushort sequence, byte[] data)
        {
            bytes = new byte[HeaderSize + data.Length];
            (bytes[0], bytes[1]) = (type, code);
            BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(IdentifierAt), identifier);
            BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(SequenceAt), sequence);
            data.CopyTo(bytes, HeaderSize);
            BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(ChecksumAt), ComputeChecksum(bytes));
        }

        /// <summary>Copies a part of a packet.</summary>
        public IcmpMessage(byte[] bytes, int offset, int size) => this.bytes = bytes.SliceG(offset, size);

        public byte Type => bytes[0];
        public byte Code => bytes[1];
        public ushort Identifier => BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(IdentifierAt));
        public ushort Sequence => BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(SequenceAt));
        public byte[] Data => bytes.SliceG(HeaderSize);
        public byte[] GetBytes() => bytes;

        public IPStatus IPStatus => ((IcmpV4Type)Type, (IcmpV4Code)Code) switch
        {
            (IcmpV4Type.ICMP4_ECHO_REPLY or IcmpV4Type.ICMP4_ECHO_REQUEST, _) => IPStatus.Success,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_NET) => IPStatus.DestinationNetworkUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_HOST) => IPStatus.DestinationHostUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_PROTOCOL) => IPStatus.DestinationProtocolUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_PORT) => IPStatus.DestinationPortUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_FRAG_NEEDED) => IPStatus.BadOption,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_SOURCEROUTE_FAILED) => IPStatus.BadRoute,
            (IcmpV4Type.ICMP4_SOURCE_QUENCH, _) => IPStatus.SourceQuench,
            (IcmpV4Type.ICMP4_TIME_EXCEEDED, 0) => IPStatus.TimeExceeded,
            (IcmpV4Type.ICMP4_TIME_EXCEEDED, (IcmpV4Code)1) => IPStatus.TtlReassemblyTimeExceeded,
            (IcmpV4Type.ICMP4_PARAM_PROB, _) => IPStatus.ParameterProblem,
            _ => IPStatus.Unknown,
        };

        /// <summary>Makes the sum of all 16-bit words, this one included, 0xFFFF. High byte first.</summary>
        public static ushort ComputeChecksum(byte[] data)
        {
            uint sum = 0;
            for (var i = 0; i < data.Length; i++)
                sum += i % 2 == 0 ? (uint)data[i] << 8 : data[i];
            while (sum > ushort.MaxValue)
                sum = (sum & ushort.MaxValue) + (sum >> 16);
            return (ushort)~sum;
        }
    }

    public sealed class KXPingReply
    {
        private const int IPHeader = 20;

        public KXPingReply(IPAddress? address, byte[] buffer, PingOptions? options, long roundtripTime, IPStatus status)
        {
            Address = address;
            Buffer = buffer;
            Options = options;
            RoundtripTime = roundtripTime;
            Status = status;
        }

        public KXPingReply() : this(IPStatus.Success) { }

        public KXPingReply(IPStatus ipStatus) : this(null, [], null, 0, ipStatus) { }

        /// <summary>Reads a whole packet that has the shortest of headers.</summary>
        public KXPingReply(byte[] data, int dataLength, IPAddress address, long time)
            : this(address, [], null, time, GetIPStatus((IcmpV4Type)data[IPHeader], (IcmpV4Code)data[IPHeader + 1]))
        {
            if (Status == IPStatus.Success)
                Buffer = data[(IPHeader + IcmpMessage.HeaderSize)..dataLength];
        }

        /// <summary>Who answered, null when nobody did.</summary>
        public IPAddress? Address { get; }
        public byte[] Buffer { get; }
        public PingOptions? Options { get; }

        /// <summary>In milliseconds.</summary>
        public long RoundtripTime { get; }
        public IPStatus Status { get; }

        private static IPStatus GetIPStatus(IcmpV4Type type, IcmpV4Code code) => (type, code) switch
        {
            (IcmpV4Type.ICMP4_ECHO_REPLY, _) => IPStatus.Success,
            (IcmpV4Type.ICMP4_DST_UNREACH, <= IcmpV4Code.ICMP4_UNREACH_PORT) => IPStatus.DestinationNetworkUnreachable + (int)code,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_FRAG_NEEDED) => IPStatus.PacketTooBig,
            (IcmpV4Type.ICMP4_DST_UNREACH, _) => IPStatus.DestinationUnreachable,
            (IcmpV4Type.ICMP4_SOURCE_QUENCH, _) => IPStatus.SourceQuench,
            (IcmpV4Type.ICMP4_TIME_EXCEEDED, _) => IPStatus.TtlExpired,
            (IcmpV4Type.ICMP4_PARAM_PROB, _) => IPStatus.ParameterProblem,
            _ => IPStatus.Unknown,
        };
    }

    public enum IcmpV4Type
    {
        ICMP4_ECHO_REPLY = 0,
        ICMP4_DST_UNREACH = 3,
        ICMP4_SOURCE_QUENCH = 4,
        ICMP4_REDIRECT = 5,
        ICMP4_ECHO_REQUEST = 8,
        ICMP4_ROUTER_ADVERT = 9,
        ICMP4_ROUTER_SOLICIT = 10,
        ICMP4_TIME_EXCEEDED = 11,
        ICMP4_PARAM_PROB = 12,
        ICMP4_TIMESTAMP_REQUEST = 13,
        ICMP4_TIMESTAMP_REPLY = 14,
        ICMP4_MASK_REQUEST = 17,
        ICMP4_MASK_REPLY = 18,
    }

    /// <summary>Why a destination can't be reached.</summary>
    public enum IcmpV4Code
    {
        ICMP4_UNREACH_NET = 0,
        ICMP4_UNREACH_HOST = 1,
        ICMP4_UNREACH_PROTOCOL = 2,
        ICMP4_UNREACH_PORT = 3,
        ICMP4_UNREACH_FRAG_NEEDED = 4,
        ICMP4_UNREACH_SOURCEROUTE_FAILED = 5,
        ICMP4_UNREACH_NET_UNKNOWN = 6,
        ICMP4_UNREACH_HOST_UNKNOWN = 7,
        ICMP4_UNREACH_ISOLATED = 8,
        ICMP4_UNREACH_NET_ADMIN = 9,
        ICMP4_UNREACH_HOST_ADMIN = 10,
        ICMP4_UNREACH_NET_TOS = 11,
        ICMP4_UNREACH_HOST_TOS = 12,
        ICMP4_UNREACH_ADMIN = 13,
    }
}
