using KXFrameWork.Scut.RPC;
using KXProtoBuf;

namespace Links.Tests;

public sealed class ActionClientTests : IDisposable
{
    private readonly ActionServer server = new();
    private readonly TestContext context = new();
    private readonly ActionClient client;

    public ActionClientTests() => client = context.Connect(server.Url);

    public void Dispose()
    {
        client.Destroy("", noCallback: true);
        server.Dispose();
    }

    [Fact]
    public void A_failure_that_nobody_handles_stops_the_queue_until_it_is_resumed()
    {
        var said = new List<string>();
        Queue("一");
        Queue("二");
        Assert.True(context.ShowLoading);
        var first = Next();
        first.Answer(error: 10005, description: "维护");
        context.Until(() => client.ActionQueuePaused);
        Assert.Equal([(5, ErrorCode.Server_Maintain, "维护")], context.Unhandled);
        Queue("三");

        client.ResumeActionQueue();
        var again = Next();
        Assert.Equal((first.MsgId, "一"), (again.MsgId, again["msg"]));
        Echo(again);
        context.Until(() => said.Count == 1);
        Echo(Next());
        Echo(Next());
        context.Until(() => said.Count == 3);
        Assert.Equal(["一", "二", "三"], said);
        Assert.False(context.ShowLoading);

        void Queue(string text) => client.SendInActionQueue(5, result => said.Add((string)result["msg"]!), ActionParam.Create("msg", text), true);
    }

    [Fact]
    public void A_cleared_queue_tells_all_and_serves_the_next()
    {
        var told = new List<(string, ErrorCode)>();
        Queue("一");
        Queue("二");
        var dropped = Next();
        client.ClearActionQueue("", noCallback: false);
        Assert.Equal([("一", ErrorCode.UserCanceled), ("二", ErrorCode.UserCanceled)], told);
        Queue("三");
        // What comes for an action that was dropped reaches nobody.
        Echo(dropped);
        Echo(Next());
        context.Until(() => told.Count == 3);
        Assert.Equal(("三", ErrorCode.Success), told[^1]);

        void Queue(string text) => client.SendInActionQueueEx(
            5, _ => told.Add((text, ErrorCode.Success)), (code, _) => told.Add((text, code)), ActionParam.Create("msg", text), -1, false);
    }

    [Fact]
    public void The_queue_goes_on_over_a_new_connection()
    {
        var failed = new List<ErrorCode>();
        var said = "";
        client.SendInActionQueueEx(5, null, (code, _) => failed.Add(code), null, -1, false);
        client.SendInActionQueueEx(5, result => said = (string)result["msg"]!, null, ActionParam.Create("msg", "二"), -1, false);
        Next().Stream.Close();
        Echo(Next());
        context.Until(() => said == "二");
        Assert.Equal([ErrorCode.RecvError], failed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Methods_of_the_server_are_called_with_objects(bool encrypted)
    {
        const string Key = "a key of 24 characters !";
        if (encrypted)
        {
            // The key is for a connection that stands.
            client.SendEx(5, null, null, null, -1, false);
            Next().Answer(ActionServer.Text(""));
            context.Until(() => client.IsConnected);
            client.CryptKey = Key;
            server.Crypter = MLib.TDES.Create(Key);
        }
        EchoMsg? answer = null;
        var text = new string('剑', 2000);
        client.CallEx<EchoMsg, EchoMsg>(new() { Message = text }, said => answer = said, null, "echo", -1, false);
        var request = Next();
        Assert.Equal((3, "echo", typeof(EchoMsg).FullName, typeof(EchoMsg).FullName), (request.ActionId, request["method"], request["input"], request["output"]));
        Assert.Equal(text, DirectProtoBufTools.Deserialize<EchoMsg>(request.Body)!.Message);
        request.Answer(ActionServer.Object(new EchoMsg { Message = "收到" }));
        context.Until(() => answer is not null);
        Assert.Equal("收到", answer!.Message);
    }

    [Fact]
    public void The_server_calls_methods_of_the_client_and_always_hears_something()
    {
        client.SendEx(5, null, null, null, -1, false);
        var stream = Next().Stream;
        Assert.Equal("Echo From Client好", DirectProtoBufTools.Deserialize<EchoMsg>(Ask("echo", new EchoMsg { Message = "好" }, typeof(EchoMsg)).ResultBuffer!)!.Message);
        Assert.StartsWith("客户端找不到对应的处理函数 ", Ask("nothing", new EchoMsg(), typeof(EchoMsg)).ErrorInfo);
        Ask("any", new GetSecret { State = 50 }, typeof(string));
        Assert.True(Guid.TryParse(client.SecretDevOnly, out _));

        stream.Write(ActionServer.Push(false, new EchoMsg { Message = "城门开了" }));
        context.Until(() => context.Pushed.Count == 1);
        stream.Write(ActionServer.Push(true, new DisconnectCmd()));
        context.Until(() => !client.IsConnected);

        ServerCallReturn Ask(string method, object argument, Type result)
        {
            stream.Write(ActionServer.Push(true, new ServerCall
            {
                SeqId = 3, MethodName = method, ArgType = argument.GetType().FullName!, ResultType = result.FullName!, ArgBuffer = DirectProtoBufTools.Serialize(argument),
            }));
            var answer = Next();
            Assert.Equal((9, typeof(ServerCallReturn).FullName), (answer.ActionId, answer["type"]));
            return DirectProtoBufTools.Deserialize<ServerCallReturn>(answer.Body)!;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Every_awaited_request_ends(bool noCallback)
    {
        var patience = TimeSpan.FromSeconds(20);
        var own = new ActionClientAsync(server.Url, context, context, context);
        var answered = own.SendExAsync(5, ActionParam.Create("msg", "好"), -1, false);
        Echo(Next());
        Assert.Equal("好", (await answered.WaitAsync(patience))["msg"]);

        Task[] waiting = [own.SendExAsync(5, null, -1, false), own.CallExInQueueAsync<EchoMsg, EchoMsg>(null, "echo", -1, false), own.SendInActionQueueAsync(5, null, -1, false)];
        Next();
        await own.DestroyAsync(noCallback).WaitAsync(patience);
        foreach (var one in waiting.Append(own.SendExAsync(5, null, -1, false)))
            Assert.Equal(ErrorCode.UserCanceled, (await Assert.ThrowsAsync<ActionAsyncException>(() => one.WaitAsync(patience))).ErrorCode);
    }

    [Fact]
    public void Who_tries_again_while_the_client_is_destroyed_keeps_no_connection()
    {
        var failed = new List<ErrorCode>();
        Try();
        Next();
        client.Destroy("", noCallback: false);
        Assert.Equal((false, 0), (client.IsConnected, client.QueuedCount));
        Assert.Equal([ErrorCode.UserCanceled], failed);
        Assert.ThrowsAny<Exception>(() => client.SendObject(new EchoMsg()));
        Assert.False(client.IsConnected);

        void Try() => client.SendEx(5, null, (code, _) =>
        {
            failed.Add(code);
            client.SendInActionQueueEx(5, null, null, null, -1, false);
            client.SendEx(5, null, null, null, -1, false);
        }, null, -1, false);
    }

    [Fact]
    public async Task Whatever_the_server_does_every_request_ends()
    {
        const int Callers = 8, Requests = 25;
        var (random, gate) = (new Random(5), new Lock());
        server.Answer = request =>
        {
            var good = ActionServer.Reply(request.MsgId, request.ActionId, ActionServer.Text(request["msg"] ?? ""));
            int fate;
            lock (gate)
                fate = random.Next(40);
            switch (fate)
            {
                case 0:
                    request.Stream.Close();
                    throw new IOException();
                case 1:
                    request.Stream.Write(good.AsSpan(0, good.Length / 2));
                    request.Stream.Close();
                    throw new IOException();
                case 2:
                    return ActionServer.Reply(request.MsgId, 6);
                case 3:
                    return ActionServer.Reply(request.MsgId, request.ActionId, error: 10005);
                case 4:
                    return [.. ActionServer.Push(false, new EchoMsg()), .. good, .. good];
                case 5:
                    return [.. ActionServer.Reply(0, 99), .. good];
                case 6:
                    good.AsSpan(6).Fill(0xEE);
                    return good;
                default:
                    return good;
            }
        };
        var own = new ActionClientAsync(server.Url, context, context, context);
        var answered = await Task.WhenAll(Enumerable.Range(0, Callers).Select(caller => Task.Run(async () =>
        {
            var count = 0;
            for (var i = 0; i < Requests; i++)
            {
                var text = $"{caller}.{i}";
                try
                {
                    var param = ActionParam.Create("msg", text);
                    var result = await (i % 2 == 0 ? own.SendExAsync(5, param, -1, false) : own.SendInActionQueueAsync(5, param, -1, false)).WaitAsync(TimeSpan.FromSeconds(20));
                    Assert.Equal(text, result["msg"]);
                    count++;
                }
                catch (ActionAsyncException) { }
            }
            return count;
        })));
        Assert.All(answered, count => Assert.InRange(count, 1, Requests - 1));
        await own.DestroyAsync(false).WaitAsync(TimeSpan.FromSeconds(20));
    }

    /// <summary>The client does everything in its frames.</summary>
    private ActionServer.Request Next()
    {
        var next = Task.Run(server.Next);
        context.Until(() => next.IsCompleted);
        return next.Result;
    }

    private static void Echo(ActionServer.Request request) => request.Answer(ActionServer.Text(request["msg"] ?? ""));
}
