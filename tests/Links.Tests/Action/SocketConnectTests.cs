/*
 * Drives a SocketConnect against an ActionServer and checks the bytes it sends, how it puts
 * replies together, which error ends an action, and when heartbeats go. The test plays the game
 * loop: Send hands over an action, Until calls Update again and again until a condition holds, and
 * Taken does so until Dequeue returns something. Server, context and socket are new for each test,
 * because xUnit makes an instance per test. Settings in the context have to be changed before the
 * step that they should affect.
 */
using System.Collections.Concurrent;
using System.Text;

namespace Links.Tests;

public sealed class SocketConnectTests : IDisposable
{
    private readonly ActionServer server = new();
    private readonly TestContext context = new();
    /// <summary>
    /// Not readonly, because the test for impossible hosts puts another socket in its place.
    /// </summary>
    private SocketConnect socket;

    public SocketConnectTests() => socket = new("127.0.0.1", server.Port, context, context);

    public void Dispose()
    {
        socket.Close("", false);
        server.Dispose();
    }

    [Fact]
    public void A_request_looks_like_this()
    {
        var written = new ConcurrentBag<(string, object)>();
        // The hook is static, so writes from tests running at the same time may land here too.
        // Hence a collection that many threads can fill, and a check with Contains rather than for
        // equality.
        NetWriter.OnWriteAction = (key, value) => written.Add((key, value));
        var sent = Send(5, "a b&c%");
        NetWriter.OnWriteAction = null;
        Assert.Contains(("msg", "a b&c%"), written);
        // Each value is encoded twice, everything else once.
        var text = $"?d=MsgId%3d{sent.Action.MsgId}%26Sid%3d%26St%3d%26devflag%3d0%26__KXLog_DeviceID%3d{PlatformAware.DeviceId}"
            + "%26actionId%3d5%26__application_platform%3dtest%26__application_version%3d1.0%2bbeta%26msg%3da%2bb%2526c%2525";
        // The length counts what follows it: 2 bytes for "tm", 4 more, and the text, which is
        // ASCII and so has one byte per character.
        byte[] expected = [.. BitConverter.GetBytes(2 + 4 + text.Length), (byte)'t', (byte)'m', 0x2F, 0x8B, 8, 0, .. Encoding.ASCII.GetBytes(text)];
        // Latin-1 turns each byte into one character, so a failure shows readable text instead of
        // numbers.
        Assert.Equal(Encoding.Latin1.GetString(expected), Encoding.Latin1.GetString(server.Next().Frame));
    }

    [Fact]
    public void A_reply_may_come_in_any_two_pieces()
    {
        // Measured with message id 0. The id takes four bytes whatever its value, so the real
        // replies below are just as long.
        var length = ActionServer.Reply(0, 5, ActionServer.Text("剑")).Length;
        // From 1 to length - 1, so neither piece is empty. The first cuts fall inside the length
        // itself.
        for (var cut = 1; cut < length; cut++)
        {
            var sent = Send(5, "");
            var request = server.Next();
            var reply = ActionServer.Reply(request.MsgId, 5, ActionServer.Text("剑"));
            // The first piece must have been read before the second is sent, or both could arrive
            // in one read and the cut would test nothing.
            var before = socket.ReceivedBytes;
            request.Stream.Write(reply.AsSpan(0, cut));
            Until(() => socket.ReceivedBytes == before + (ulong)cut);
            Assert.Null(socket.Dequeue());
            request.Stream.Write(reply.AsSpan(cut));
            var answered = Taken();
            Assert.Same(sent, answered);
            Assert.Equal("剑", answered.Reader!.readString());
            answered.Dispose();
        }
    }

    /// <summary>
    /// Zero, negative numbers and both ends of int, and 16,777,217, which is one more than 16 MiB.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    [InlineData(int.MinValue)]
    [InlineData(int.MaxValue)]
    [InlineData((16 << 20) + 1)]
    public void A_length_that_no_frame_has_ends_the_connection(int length)
    {
        var sent = Send(5, "");
        // Only the length is sent. The client has to refuse it on sight, since no body will
        // follow.
        server.Next().Stream.Write(BitConverter.GetBytes(length));
        Assert.Same(sent, Taken());
        Assert.Equal((ErrorCode.RecvError, $"接收出错:数据长度无效 [{length}]"), (sent.ErrorCode, sent.ErrorMsg));
        Assert.True(socket.Closed);
    }

    /// <summary>
    /// Too short, a wrong first byte, a different third byte with junk behind it, and a header that
    /// lies. Read in the order that Reply writes, the last one has 0, error 0, message id 1 and a
    /// description of 2,147,483,647 bytes, of which none follow.
    /// </summary>
    [Theory]
    [InlineData(new byte[] { 0x74, 0x6D })]
    [InlineData(new byte[] { 0x6A, 0x6D, 1, 2, 3, 4 })]
    [InlineData(new byte[] { 0x74, 0x6D, 0x1F, 0x8B, 8, 0, 9, 9, 9, 9 })]
    [InlineData(new byte[] { 0x74, 0x6D, 0x2F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 255, 255, 255, 127 })]
    public void A_body_that_cant_be_read_ends_the_connection(byte[] body)
    {
        var sent = Send(5, "");
        server.Next().Stream.Write([.. BitConverter.GetBytes(body.Length), .. body]);
        Assert.Same(sent, Taken());
        Assert.Equal(ErrorCode.RecvError, sent.ErrorCode);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_a_connection_is_closed_everything_on_its_way_ends(bool keep)
    {
        var stopped = new List<int>();
        // All three share one connection. The first two get answers that stay in the queue, and
        // the third stays open, so closing meets both kinds.
        var (first, second, third) = (Send(5, "一"), Send(5, "二"), Send(5, "三"));
        foreach (var one in (ActionExecInfo[])[first, second, third])
            one.Action.OnStoppedByApp = () => stopped.Add(one.Action.MsgId);
        var request = server.Next();
        request.Answer(ActionServer.Text(""));
        server.Next().Answer(ActionServer.Text(""));
        request.Stream.Write(ActionServer.Push(false, new KXFrameWork.Scut.RPC.EchoMsg()));
        // Two replies and the push make three. They are complete but not yet taken when the
        // connection closes.
        Until(() => socket.CompletedActionCount == 3);

        socket.Close("", keep);
        // With keep, all three come out in the order they were sent: the finished ones as failed
        // along with the connection, the open one as cancelled. Without it nothing comes out, and
        // only the open one has its stop callback run. The push is dropped either way.
        if (keep)
        {
            Assert.Equal(
                [(first, ErrorCode.PeerError, "连带失败。"), (second, ErrorCode.PeerError, "连带失败。"), (third, ErrorCode.UserCanceled, "上层调用")],
                Enumerable.Range(0, 3).Select(_ => socket.Dequeue()!).Select(info => (info, info.ErrorCode, info.ErrorMsg)));
            Assert.Empty(stopped);
        }
        else
            Assert.Equal([third.Action.MsgId], stopped);
        Assert.Null(socket.Dequeue());
        Assert.Null(socket.DequeuePush());
        Assert.False(socket.Busy);
    }

    [Fact]
    public void Nobody_waits_for_a_server_that_isnt_there()
    {
        // Nobody listens on the port any more, so the system refuses the connection. Dispose then
        // disposes the server a second time.
        server.Dispose();
        var sent = Send(5, "");
        Assert.Same(sent, Taken());
        Assert.Equal((ErrorCode.ConnectError, "连接出错:被拒绝"), (sent.ErrorCode, sent.ErrorMsg));
    }

    /// <summary>
    /// An empty label, a name with spaces, and a label longer than the 63 characters that DNS
    /// allows. Null stands for 300 letters, because an attribute argument must be a constant.
    /// </summary>
    [Theory]
    [InlineData("a..b")]
    [InlineData("no such host")]
    [InlineData("0123456789012345678901234567890123456789012345678901234567890123456789")]
    [InlineData(null)]
    public void Nobody_waits_for_a_host_that_cant_be(string? host)
    {
        // Dispose closes only the socket that the field holds at the end, so the first one is
        // closed here.
        socket.Close("", false);
        socket = new(host ?? new string('a', 300), server.Port, context, context);
        var sent = Send(5, "");
        Assert.Same(sent, Taken());
        Assert.Equal(ErrorCode.ConnectError, sent.ErrorCode);
        Assert.StartsWith("连接出错", sent.ErrorMsg);
    }

    [Fact]
    public void Nobody_waits_for_a_server_that_says_nothing()
    {
        // Set before Send, which creates the action with this context.
        context.DefaultActionTimeoutMS = GameAction.TIMTOUTMS_MIN;
        var sent = Send(5, "");
        Assert.Same(sent, Taken());
        Assert.Equal((ErrorCode.TimedoutError, "接收出错:超时"), (sent.ErrorCode, sent.ErrorMsg));
    }

    [Fact]
    public void An_idle_connection_says_that_it_broke()
    {
        // One full round trip leaves an open connection with no action waiting. The error then has
        // no action to go to and arrives as a push with action id 7.
        Send(5, "");
        server.Next().Answer(ActionServer.Text(""));
        Taken().Dispose();
        socket.SimuRecvError();
        ActionExecInfo? notice = null;
        Until(() => (notice = socket.DequeuePush()) is not null);
        Assert.Equal((7, ErrorCode.RecvError), (notice!.Action.ActionId, notice.ErrorCode));
    }

    [Fact]
    public void Heartbeats_go_while_nothing_else_does()
    {
        context.HeartBeatIntervalMS = 5;
        Send(5, "");
        var request = server.Next();
        // Nothing has been answered yet, so this holds at the first look and amounts to a single
        // Update while the request is still open.
        Until(() => socket.ReceivedBytes == 0);
        Assert.Equal(0, server.Heartbeats);
        request.Answer(ActionServer.Text(""));
        Taken().Dispose();
        Until(() => server.Heartbeats > 2);
        // Answers to heartbeats must not come out as if they were actions.
        Assert.Null(socket.Dequeue());
        // They also go when the game stands still.
        context.HeartBeatIntervalMS = 20;
        socket.KeepAlive(true);
        var before = server.Heartbeats;
        // Not Until, because that calls Update, and here the heartbeats must go without it.
        SpinWait.SpinUntil(() => server.Heartbeats > before + 2, TimeSpan.FromSeconds(20));
        Assert.True(server.Heartbeats > before + 2);
    }

    /// <summary>
    /// The action gets one parameter, "msg", and is packed with the Crypter that the socket has at
    /// this moment. The returned info is the very object that Dequeue hands out later, so tests can
    /// compare with Assert.Same.
    /// </summary>
    private ActionExecInfo Send(int actionId, string text)
    {
        var action = ActionFactory.Create(actionId, null, null, context, context, -1);
        var info = new ActionExecInfo(action);
        using var data = action.PrepairDataTobeSent(ActionParam.Create("msg", text), socket.Crypter);
        socket.Send(data, info);
        return info;
    }

    private ActionExecInfo Taken()
    {
        ActionExecInfo? info = null;
        Until(() => (info = socket.Dequeue()) is not null);
        return info!;
    }

    /// <summary>
    /// Update runs before each look at the condition, so the condition sees what the latest frame
    /// brought.
    /// </summary>
    private void Until(Func<bool> happened) => context.Until(() =>
    {
        socket.Update();
        return happened();
    });
}
