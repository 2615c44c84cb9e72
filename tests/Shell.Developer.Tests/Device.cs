/*
 * Gives the test classes that derive from Device a running web host and a way to call its methods
 * over loopback. Start runs once, before the tests, and points the engine at a temporary folder.
 * Port and Folder then hold for the whole process, while the constructor and Dispose start and
 * stop the server around each test.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using KXFrameWork.Dynamic;

// A process has one host and one server for developers.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Shell.Developer.Tests;

/// <summary>A game that serves developers, and the way to call it as they do.</summary>
public abstract class Device : IDisposable
{
    protected const string Key = "a key for tests";

    protected Device()
    {
        // Set again for each test, since the key is static and a test may have cleared it.
        KXWebHostDefaultServerConfig.AccessKey = Key;
        Assert.Equal(Port, KXWebHostDefaultServer.Start("test", Port));
    }

    protected static int Port { get; } = FreePort();
    protected static string Folder { get; } = Directory.CreateTempSubdirectory("developer-tests").FullName;

    public virtual void Dispose()
    {
        KXWebHostDefaultServer.Stop("test");
        GC.SuppressFinalize(this);
    }

    protected static T? Call<T>(string method, params object[] args) => KXWebHostRPCClient.Call<T>(false, "127.0.0.1", (uint)Port, method, args);

    protected static int FreePort()
    {
        // Port 0 lets the system choose. The listener is closed on return, so that the server can
        // take the number.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    protected static void Until(Func<bool> holds) => Assert.True(SpinWait.SpinUntil(holds, TimeSpan.FromSeconds(30)));

    [ModuleInitializer]
    internal static void Start()
    {
        KXBasicConfig.NoLogo = true;
        EngineHost.Use(new()
        {
            ProductName = "DeveloperTests",
            DataPath = Path.Combine(Folder, "content"),
            StreamingAssetsPath = Path.Combine(Folder, "content"),
            PersistentDataPath = Path.Combine(Folder, "files"),
            Platform = EnginePlatform.Linux,
        });
        CrossPlatform.Link();
        DorrinTolvarDefault.AddAssemblies("tests", typeof(KXEngineDbgService).Assembly, typeof(KXEngineEnv).Assembly);
    }
}
