using KXFrameWork.Net;

namespace Runtime.Tests.Links;

public class PlayerLinkTests
{
    [Theory]
    [InlineData(0, false, false, false)]
    [InlineData(1, false, false, true)]
    [InlineData(3, true, true, false)]
    [InlineData(5, true, true, false)]
    [InlineData(9, false, false, true)]
    [InlineData(12, false, true, false)]
    [InlineData(14, false, false, true)]
    [InlineData(15, false, false, true)]
    public void A_status_tells_what_a_link_can_still_do(int number, bool closable, bool downAlive, bool dead)
    {
        var status = (PlayerLinkStatus)number;
        Assert.Equal((closable, downAlive, dead), (status.IsClosable(), status.IsDownAlive(), status.IsDead()));
        Assert.Equal(status == PlayerLinkStatus.Connected, status.IsUpAlive());
    }

    [Fact]
    public void Messages_are_sent_whole_and_long_ones_zipped()
    {
        var link = new Link();
        Assert.True(link.Send("剑", backGround: true));
        Assert.False(link.Send([], backGround: true));
        Assert.False(((IPlayerLink?)null).Send([1], backGround: true));
        link.SendForgroundAutoZip(new byte[1024]);
        link.SendForgroundAutoZip(new byte[1025]);

        Assert.Equal([(3, true, false), (1024, false, false), (1025, false, true)], link.Sent);
        Assert.Equal("10.0.0.5", link.RemoteIP("?"));
        link.RemoteEndPointDisplayOnly = ":7000";
        Assert.Equal("?", link.RemoteIP("?"));
    }

    private sealed class Link : IPlayerLink
    {
        public List<(int Size, bool BackGround, bool Zip)> Sent { get; } = [];
        public string RemoteEndPointDisplayOnly { get; set; } = "10.0.0.5:7000";

        public uint DisplayName => 1;
        public string VerboseStatus => "";
        public PlayerLinkStatus Status => PlayerLinkStatus.Connected;
        public IEnumerable<PlayerLinkStatus> StatusHistory => [];
        public bool SuspendFlush { set { } }
        public object? State => null;
        public object? Secret => null;
        public PlayerLinkDebugInfo DebugInfo { get; } = new();
        public int SendingSize => 0;
        public event RecvDataHandler? RecvData { add { } remove { } }
        public event Action<IPlayerLink, PlayerLinkStatus>? Event { add { } remove { } }
        public void CloseGracefully() { }
        public void CloseForcefully(string reason) { }

        public bool Send(byte[] data, int offset, int size, bool backGround, bool zip)
        {
            Sent.Add((size, backGround, zip));
            return true;
        }
    }
}
