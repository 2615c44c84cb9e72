using System.Runtime.CompilerServices;
using KXFrameWork.Dynamic;

// A process has one host and one main thread.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace QinglanValley.Tests;

/// <summary>A device with folders of its own.</summary>
internal static class TestHost
{
    [ModuleInitializer]
    internal static void Start()
    {
        KXBasicConfig.NoLogo = true;
        var folder = Directory.CreateTempSubdirectory("setup-tests").FullName;
        EngineHost.Use(new()
        {
            ProductName = "SetupTests",
            DataPath = Path.Combine(folder, "content"),
            StreamingAssetsPath = Path.Combine(folder, "content"),
            PersistentDataPath = Path.Combine(folder, "files"),
            Platform = EnginePlatform.Linux,
        });
        CrossPlatform.Link();
    }
}
