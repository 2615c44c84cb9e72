using System.Runtime.CompilerServices;

// A process has one host, one main thread and one player.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Shell.Tests;

/// <summary>A game without a window, with a folder of its own, stepped by hand.</summary>
public sealed class TestGame : IDisposable
{
    public static string Folder { get; } = Directory.CreateTempSubdirectory("shell-tests").FullName;

    public TestGame()
    {
        PlatformAware.ResetMainThreadId();
        World = new();
    }

    public World World { get; }

    public void Step(int frames = 1)
    {
        while (frames-- > 0)
            World.Step();
    }

    public void Dispose() => World.Dispose();

    [ModuleInitializer]
    internal static void Start()
    {
        KXBasicConfig.NoLogo = true;
        // As somebody has it who played before.
        Directory.CreateDirectory(Path.Combine(Folder, "files"));
        EngineHost.Use(new()
        {
            ProductName = "ShellTests",
            DataPath = Path.Combine(Folder, "content"),
            StreamingAssetsPath = Path.Combine(Folder, "content"),
            PersistentDataPath = Path.Combine(Folder, "files"),
            Platform = EnginePlatform.Linux,
        });
    }
}
