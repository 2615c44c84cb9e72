using System.Net.NetworkInformation;
using KXFrameWork.Net;

namespace Runtime.Tests.Net;

public class MTUPeekerTests
{
    [Theory]
    [InlineData(9999, IPStatus.TimedOut, "MTU=1500, RTT=1500, TTL=64", 6)]
    [InlineData(1460, IPStatus.TimedOut, "MTU=1460, RTT=1460, TTL=64", 6)]
    [InlineData(1000, IPStatus.TimedOut, "MTU=576, RTT=0, TTL=0", 3)]
    [InlineData(1000, IPStatus.PacketTooBig, "MTU=576, RTT=0, TTL=0", 1)]
    public void It_goes_up_to_the_largest_that_arrives(int limit, IPStatus failure, string result, int pings)
    {
        var sent = 0;
        Assert.Equal(result, MTUPeeker.Get("host", 3, size =>
        {
            sent++;
            return size <= limit ? (IPStatus.Success, size, 64) : (failure, 0, 0);
        }).ToString());
        Assert.Equal(pings, sent);
    }

    [Fact]
    public void An_area_names_each_place_once()
    {
        var location = new IPLocation138 { ret = "ok", data = ["中国", "上海", "上海", " ", "浦东", "电信"] };
        Assert.Equal("中国/上海/浦东", location.Area());
        location.ret = "err";
        Assert.Equal("ERR", location.Area());
    }
}
