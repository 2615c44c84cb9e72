using System.Runtime.CompilerServices;
using KXFrameWork.Dynamic;

// A process has one host, one main thread and one player.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace QinglanValley.Tests;

/// <summary>A game without a window, with folders of its own.</summary>
internal static class TestHost
{
    public static string Folder { get; } = Directory.CreateTempSubdirectory("resources-tests").FullName;

    [ModuleInitializer]
    internal static void Start()
    {
        KXBasicConfig.NoLogo = true;
        EngineHost.Use(new()
        {
            ProductName = "ResourcesTests",
            DataPath = Path.Combine(Folder, "content"),
            StreamingAssetsPath = Path.Combine(Folder, "content"),
            PersistentDataPath = Path.Combine(Folder, "files"),
            Platform = EnginePlatform.Linux,
        });
        CrossPlatform.Link();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(Folder, true);
    }
}
