using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Runtime.Tests.Net;

public class IcmpPingTests
{
    [Fact]
    public void A_request_adds_up_and_is_read_back()
    {
        var message = new KXPing.IcmpMessage(8, 0, 0x1234, 0, [1, 2, 3]);
        Assert.Equal("0800BFEB341200000102", Convert.ToHexString(message.GetBytes())[..20]);
        Assert.Equal(0, KXPing.IcmpMessage.ComputeChecksum(message.GetBytes()));

        var copy = new KXPing.IcmpMessage([0, .. message.GetBytes()], 1, 11);
        Assert.Equal((0x1234, 3), (copy.Identifier, copy.Data.Length));
    }

    [Theory]
    [InlineData(0, 0, IPStatus.Success)]
    [InlineData(3, 1, IPStatus.DestinationHostUnreachable)]
    [InlineData(3, 5, IPStatus.BadRoute)]
    [InlineData(3, 6, IPStatus.Unknown)]
    [InlineData(11, 1, IPStatus.TtlReassemblyTimeExceeded)]
    [InlineData(11, 2, IPStatus.Unknown)]
    [InlineData(13, 0, IPStatus.Unknown)]
    public void An_answer_tells_what_happened(byte type, byte code, IPStatus status) =>
        Assert.Equal(status, new KXPing.IcmpMessage(type, code, 0, 0, []).IPStatus);

    /// <summary>Where the platform lets this program ping, the device answers itself; elsewhere the check says why not.</summary>
    [Fact]
    public void A_check_always_has_an_outcome()
    {
        (bool? Up, string Desc) result = default;
        KXPingHelper.CheckNetStatus((up, desc) => result = (up, desc), "127.0.0.1");
        if (MayPing())
            Assert.StartsWith("127.0.0.1 127.0.0.1 RTT[", result.Desc);
        Assert.Equal(MayPing(), result.Up);

        KXPingHelper.CheckNetStatus((up, desc) => result = (up, desc), "missing.invalid");
        Assert.False(result.Up);
        Assert.Throws<NotSupportedException>(() => new KXPing().Send(IPAddress.IPv6Loopback, 1, [], null));
    }

    [Fact]
    public void A_failure_is_told_in_the_words_of_the_socket()
    {
        var socket = new SocketException((int)SocketError.HostDown);
        Assert.StartsWith("HostDown ", KXPingHelper.TryGetSocketExceptionMsg(new Exception("outer", new Exception("inner", socket))));
        Assert.Equal("inner", KXPingHelper.TryGetSocketExceptionMsg(new Exception("outer", new Exception("inner"))));
    }

    private static bool MayPing()
    {
        try
        {
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Raw, ProtocolType.Icmp);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
