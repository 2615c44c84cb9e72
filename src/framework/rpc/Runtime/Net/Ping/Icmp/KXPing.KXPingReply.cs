using System.Net;
using System.Net.NetworkInformation;

namespace MLib;

public sealed partial class KXPing
{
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
}
