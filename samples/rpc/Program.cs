using RpcSample;

if (args.Length > 1 || !ushort.TryParse(args.FirstOrDefault("10005"), out var port))
{
    Console.Error.WriteLine("usage: RpcSample [PORT]");
    return 2;
}

MLibSupportConfigWin.ProjectRoot = AppContext.BaseDirectory;
BootLoaderConfig.ManulBootAction = () =>
{
    SampleLink.Link();
    OrderedManualBootLoader.Do();
};
BootLoader.Toucher.Do("RpcSample");

var url = $"http://127.0.0.1:{port}";
var server = await Server.Start(url);

// This kind of client connects again when it has to.
using var client = await RpcClientFactorySmart.ConnectAsyncWithSmartRetry("signalr:" + url);

// A call.
Show(await client.Expect<string>().CallAsync2("InnService.Welcome", "阿青", 2));

// An error.
try
{
    await client.Expect<int>().CallAsync1("InnService.Pay", 3);
}
catch (RpcExceptionClient e)
{
    Show(e.Message);
}

// A push: the server calls the client.
await client.CallAsync1("InnService.Order", "桂花酒");
Show(await GuestService.Served.Task);

// The server goes away and comes back. The call goes out when the client has found it again.
await server.DisposeAsync();
server = await Server.Start(url);
Show(await client.Expect<string>().CallAsync2("InnService.Welcome", "又是阿青", 0));

await server.DisposeAsync();
KXLogManager.Flush();
return 0;

static void Show(string line) => Console.WriteLine("● " + line);
