/*
 * Checks how KXDNSCache finds addresses for a host and puts them into URLs, and how NetUtilsG
 * reads an end point from text. The cache is static, so registrations outlast the test that makes
 * them, and the two cache tests use different host names.
 */
using System.Net;

namespace Rpc.Tests.Runtime.Net;

public class HostTests
{
    /// <summary>
    /// The top-level name "invalid" is reserved and never resolves, so only registered addresses
    /// can turn up.
    /// </summary>
    private const string Missing = "rooms.invalid";

    [Fact]
    public void A_host_that_cant_be_resolved_has_the_addresses_that_are_known()
    {
        // Both checks must come before the registrations, which would give the host addresses.
        Assert.ThrowsAny<Exception>(() => KXDNSCache.ResolveOrCached(Missing));
        Assert.Equal([(null, null, "http://rooms.invalid/x")], KXDNSCache.TryResolveMulti("http://rooms.invalid/x", DefaultLogger.One));

        // The two ways to register give different labels, and upper or lower case in the host name
        // doesn't matter.
        KXDNSCache.RegisterDevOnly(Missing, "10.0.0.1", "test");
        KXDNSCache.Register("ROOMS.invalid", "fe80::1", "test");
        Assert.Equal([("10.0.0.1", "缓存"), ("fe80::1", "指定")], KXDNSCache.ResolveOrCachedB("Rooms.Invalid"));
        // Only the host is replaced, not the same text in the path. An IPv6 address gets brackets,
        // so that its colons aren't taken for the port's.
        Assert.Equal(
            ["http://10.0.0.1:80/rooms.invalid?q", "http://[fe80::1]:80/rooms.invalid?q"],
            KXDNSCache.TryResolveMultiSimple("http://rooms.invalid:80/rooms.invalid?q", DefaultLogger.One));
        Assert.Equal(["http://u:p@10.0.0.1", "http://u:p@[fe80::1]"], KXDNSCache.TryResolveMultiSimple("http://u:p@rooms.invalid", DefaultLogger.One));

        // The certificate is for the name.
        Assert.Equal(["https://rooms.invalid/x"], KXDNSCache.TryResolveMultiSimple("https://rooms.invalid/x", DefaultLogger.One));
    }

    [Fact]
    public void A_resolved_address_comes_before_the_named_one()
    {
        // An IP address resolves to itself, so this needs no name server.
        KXDNSCache.Register("127.0.0.1", "10.0.0.2", "test");
        Assert.Equal([("127.0.0.1", "解析"), ("10.0.0.2", "指定")], KXDNSCache.ResolveOrCachedB("127.0.0.1"));
        // The new address replaces 10.0.0.2. As it equals the resolved one, a single entry carries
        // both labels.
        KXDNSCache.Register("127.0.0.1", "127.0.0.1", "test");
        Assert.Equal([("127.0.0.1", "解析/指定")], KXDNSCache.ResolveOrCachedB("127.0.0.1"));
        Assert.Contains("[10.0.0.300]", Assert.Throws<Exception>(() => KXDNSCache.Register("a", "10.0.0.300", "test")).Message);
    }

    /// <summary>
    /// The last colon splits off the port, so "fe80::1:443" is fe80::1 with port 443.
    /// </summary>
    [Theory]
    [InlineData("10.0.0.1:80", "10.0.0.1", 80)]
    [InlineData("fe80::1:443", "fe80::1", 443)]
    public void An_end_point_is_read(string text, string address, int port) =>
        Assert.Equal(new(IPAddress.Parse(address), port), NetUtilsG.CreateIPEndPoint(text));

    [Fact]
    public void What_is_no_end_point_is_null_or_throws()
    {
        // With noThrow, a bad address or a signed port gives null. A text without a port throws
        // even then.
        Assert.Null(NetUtilsG.CreateIPEndPoint("x:80", noThrow: true));
        Assert.Null(NetUtilsG.CreateIPEndPoint("10.0.0.1:+80", noThrow: true));
        Assert.Throws<FormatException>(() => NetUtilsG.CreateIPEndPoint("x:80"));
        Assert.Throws<FormatException>(() => NetUtilsG.CreateIPEndPoint("10.0.0.1", noThrow: true));
    }
}
