namespace Rpc.Tests.Client;

public class ConnectionTests
{
    private readonly FakeNetwork network = new();
    private readonly TestContext context = new();
    private readonly IRpcClient client;

    public ConnectionTests() => client = KXRpcFacade.Create(context, network, "there");

    [Fact]
    public async Task A_client_connects_again_after_it_was_disconnected()
    {
        Assert.Equal((RpcClientStatus.Disconnected, -1, "there", "fake"), (client.Status, client.ConSeq, client.URL, client.Protocol));
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
        Assert.Equal(($"R{client.Seq}.0", "there"), (Assert.Single(network.Links).Key, network.Link.Arg));

        client.Disconnect();
        Assert.Equal((RpcClientStatus.Disconnected, "上层调用"), (client.Status, network.Link.End));
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
        Assert.Equal($"R{client.Seq}.1", network.Link.Key);
    }

    [Fact]
    public async Task A_link_that_breaks_is_told()
    {
        await client.Connect();
        network.Link.Break("cable");
        Assert.Equal(["broken cable"], context.Events);
        Assert.True(client.IsConnected);
    }

    [Fact]
    public async Task A_server_that_cant_be_reached_is_no_exception()
    {
        network.Refuse();
        Assert.Equal(RpcClientStatus.Disconnected, await client.Connect());
        Assert.Equal("连接失败", network.Link.End);
        network.OnConnect = static _ => throw new UriFormatException();
        Assert.Equal(RpcClientStatus.Disconnected, await client.Connect());
        network.OnConnect = static _ => Task.FromResult((true, (string?)null));
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Connecting_can_be_ended(bool destroy)
    {
        var never = new TaskCompletionSource<(bool, string?)>();
        network.OnConnect = _ => never.Task;
        var connect = client.Connect();
        Assert.Equal(RpcClientStatus.Connecting, client.Status);
        await Assert.ThrowsAsync<Exception>(client.Connect);
        if (destroy)
            client.Destroy("done", noCallback: false);
        else
            client.Disconnect();
        client.Disconnect();
        Assert.Equal(destroy ? RpcClientStatus.Destroyed : RpcClientStatus.Disconnected, await connect);
        Assert.Equal(destroy ? "done" : "上层调用", network.Link.End);
        if (destroy)
            await Assert.ThrowsAsync<Exception>(client.Connect);
    }
}
