using System.Security.Cryptography;
using System.Text;
using MLib.Files;

namespace Resources.Tests.Patches;

/// <summary>A game with an update server, stepped by hand. Its files are gone afterwards.</summary>
public abstract class UpdatedGame : IDisposable
{
    private readonly World world = new();
    private readonly Bundle settings = new("builtin.pack");

    protected UpdatedGame()
    {
        PlatformAware.ResetMainThreadId();
        UpdateServer.IsSkipped = false;
        settings.Add("KXFrameWork/RuntimeConfig/updateserver", new TextAsset(Encoding.UTF8.GetBytes(Host.Address)));
        World.Assets.BuiltIn = settings;
        EngineConsole.Written += Listen;
    }

    protected World World => world;
    protected UpdateHost Host { get; } = new();

    /// <summary>Lines of the engine that tell of something wrong.</summary>
    protected List<string> Errors { get; } = [];

    protected static string Folder => KXAppEngine.PersistentDataPath;

    protected static string Md5(string text) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>What lies there, or null.</summary>
    protected static string? Text(string place) => Folder.Sub(place) is var file && File.Exists(file) ? File.ReadAllText(file) : null;

    protected void Until(Func<bool> condition)
    {
        for (var start = Environment.TickCount64; !condition(); Thread.Sleep(1))
        {
            Assert.True(Environment.TickCount64 - start < 60_000, "It never happened. Errors: " + string.Join("\n", Errors));
            world.Step();
        }
    }

    public virtual void Dispose()
    {
        EngineConsole.Written -= Listen;
        world.Dispose();
        Host.Dispose();
        Folder.ClearDirectory();
        GC.SuppressFinalize(this);
    }

    private void Listen(LineKind kind, string text, string? stack)
    {
        if (kind is not (LineKind.Info or LineKind.Warning))
            lock (Errors)
                Errors.Add(text);
    }
}
