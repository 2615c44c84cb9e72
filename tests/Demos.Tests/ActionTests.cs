/*
 * Runs the network demos against an ActionServer in the same process and checks the remote-call
 * helpers. A network test sets server.Answer, starts a demo client, and steps the world with Until
 * until the log or the client's state shows the outcome. The client is held in the static DemoNet,
 * so a test whose client does not leave by itself destroys it at the end.
 */
using KXFrameWork.Component.DemoOnly;
using KXFrameWork.Demo;
using KXFrameWork.Rpc;
using KXFrameWork.Rpc.Sample.Client;
using KXFrameWork.Scut;
using KXFrameWork.Scut.RPC;
using Links.Tests;
using KXFrameWork.SPojo;
using KXFrameWork.SPojo.TestCase;

namespace Demos.Tests;

public sealed class ActionTests : DemoWorld
{
    private readonly ActionServer server = new();

    public ActionTests() => ActionClientBooter.IceBind();

    [Fact]
    public void An_echo_comes_back_and_the_client_leaves()
    {
        // The reply's body is the request's length in four bytes, followed by the request's own
        // body.
        server.Answer = static request => ActionServer.Reply(request.MsgId, request.ActionId, [.. BitConverter.GetBytes(request.Body.Length), .. request.Body]);
        DemoNetFacade.TestEcho(server.Url);
        Until(static () => DemoNet.Instance is null);
        Assert.Contains("成都", string.Join('\n', Lines), StringComparison.Ordinal);
    }

    [Fact]
    public void The_server_changes_the_data_before_it_answers()
    {
        // This is the server's copy of the data. The client builds its own from the LogIn reply
        // and afterwards learns of changes through pushed diffs.
        var root = SPojoDomain<MainPojo>.CreateSkyServer(SPojoContextCurrent.I, "NA").CreateRoot();
        server.Answer = request =>
        {
            if (request["method"] == "LogIn")
                return Say(request, root.SaveStrPublic());
            root.IntKeyValues["步"] = 7;
            // Written to the stream before the reply is returned, so the change arrives ahead of
            // the answer. That is why the client's value can be checked as soon as the answer is
            // in the log.
            request.Stream.Write(ActionServer.Push(false, new SimpleUpdateInfo { Diff = root.GenerateSubmitStr() }));
            return Say(request, "走了");
        };
        SkyPojoDemo.TestSkyPojo(server.Url);
        Until(static () => SkyPojoDemo.Root is not null);
        SkyPojoDemo.Move();
        Until(() => Lines.Exists(static line => line.EndsWith("走了", StringComparison.Ordinal)));
        Assert.Equal(7, SkyPojoDemo.Root!.IntKeyValues["步"]);
        DemoNet.DestroyInstance("over");
    }

    [Fact]
    public void A_client_that_lost_its_server_goes_back_unless_it_was_replaced()
    {
        DemoReconnectUIDefaultErrorHandler.WaitSeconds = 0.1f;
        var broken = false;
        // Closes the connection in place of an answer. The flag tells the test that the request
        // did arrive.
        server.Answer = request =>
        {
            request.Stream.Close();
            broken = true;
            return null;
        };
        SkyPojoDemo.TestSkyPojo(server.Url);
        Until(() => broken);
        // NetDead is false before the loss as well, so it must be seen true first, or the wait for
        // recovery would end at once.
        Until(static () => DemoNet.NetDead);
        Until(static () => !DemoNet.NetDead);

        // Whoever took its place meanwhile is left alone.
        broken = false;
        SkyPojoDemo.Move();
        Until(() => broken);
        Until(static () => DemoNet.NetDead);
        // Replaces the client while it is dead. The reconnect line must then be in the log just
        // once, from the first loss.
        DemoNet.ResetDevOnly(server.Url);
        Until(static () => !DemoNet.NetDead);
        Assert.Single(Lines, "开始重连");

        // From here on the server answers, which shows that the replacement works.
        server.Answer = static request => Say(request, "吃了");
        SkyPojoDemo.Eat();
        Until(() => Lines.Exists(static line => line.EndsWith("吃了", StringComparison.Ordinal)));
        DemoNet.DestroyInstance("over");
    }

    [Fact]
    public void A_developers_server_reaches_the_game()
    {
        DorrinTolvarDefault.AddTypes(typeof(AppDemoRpc), typeof(DemoTypeTestOnly));
        // The method is looked up by return type, name and parameter types, then run directly
        // without any connection.
        var method = TolvarCenterDefault.Context.FindRunnerSyncOrAsync(
            typeof(string), nameof(AppDemoRpc._KXDEMO_ComplexFunc), [typeof(int), typeof(string), typeof(DemoTypeTestOnly)])!;
        Assert.Contains("小岚", (string)method.ExecuteSync0([7, "小岚", new DemoTypeTestOnly()])!, StringComparison.Ordinal);
    }

    [Fact]
    public void Calls_that_fail_are_in_the_log()
    {
        using var client = KXRpcFakeFacade.Create(new DemoRpcClientContext());
        var connected = client.Connect();
        Until(() => connected.IsCompleted);
        // The result is dropped here, so the failure shows up only as a log line.
        client.CallInner0<int>("nothing", null, null, null);
        Until(() => Lines.Exists(static line => line.EndsWith("调用失败，忽略", StringComparison.Ordinal)));
    }

    private static byte[] Say(ActionServer.Request request, string text) => ActionServer.Reply(request.MsgId, request.ActionId, ActionServer.Object(text));
}
