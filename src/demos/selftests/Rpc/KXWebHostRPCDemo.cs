using KXFrameWork.Tolvar;
using KXFrameWork.WebHost;
using SelfTests.Server;

namespace KXFrameWork.WebHostDefault.Demo;

/// <summary>Starts a server for developers, calls it, and stops it.</summary>
public static class KXWebHostRPCDemo
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXWHRPCDemo");

    /// <summary>Never throws.</summary>
    public static void Do(bool https, uint port)
    {
        try
        {
            DoInner(https, port);
        }
        catch (Exception e)
        {
            logger.Fatal(e, "KXWebHostRPCDemo运行异常");
        }
    }

    public static void DoInner(bool https, uint port)
    {
        TolvarDemoService.RegisterSelf();
        // With a key that nobody else can know, the server answers nobody else.
        var key = KXWebHostDefaultServerConfig.AccessKey;
        KXWebHostDefaultServerConfig.AccessKey = Guid.NewGuid().ToString("N");
        var server = new DemoServer((int)port, https, developersOnly: true);
        logger.Warn("<--------------- Demo Server Started {0}", server.Url);
        try
        {
            var text = string.Create(1 << 20, 0, static (letters, _) =>
            {
                for (var i = 0; i < letters.Length; i++)
                    letters[i] = (char)('A' + i % 26);
            });
            logger.Info(Call("TolvarDemoService_Echo", text) == text ? "OK" : "ERR");
            logger.Info("{0}", Call("TolvarDemoService_HelloStatic", "天王盖地虎"));
            logger.Info("{0}", Call("TolvarDemoService_HelloStatic1"));
            logger.Info("{0}", Call("TolvarDemoService_HelloStatic2", "宝塔镇河妖", 333));
        }
        finally
        {
            // Elsewhere: a game's main thread would wait for frames that don't come.
            Task.Run(() => server.DisposeAsync().AsTask()).GetAwaiter().GetResult();
            KXWebHostDefaultServerConfig.AccessKey = key;
            logger.Warn("<--------------- Demo Server Stopped {0}", server.Url);
        }

        string? Call(string method, params object[] args) =>
            KXWebHostRPCClient.Call<string>(https, "127.0.0.1", (uint)new Uri(server.Url).Port, method, args);
    }
}
