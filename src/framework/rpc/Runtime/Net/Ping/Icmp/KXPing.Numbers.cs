namespace MLib;

public sealed partial class KXPing
{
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
