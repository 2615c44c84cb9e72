using System.Runtime.CompilerServices;
using KXFrameWork.Dynamic;

// A process has one host, one main thread and one player.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Resources.Tests;

/// <summary>A game without a window, with folders of its own; or an editor with a project.</summary>
internal static class TestHost
{
    private const string Editor = "Tests.Editor";

    public static string Folder { get; } = Directory.CreateTempSubdirectory("resources-tests").FullName;

    [ModuleInitializer]
    internal static void Start()
    {
        KXBasicConfig.NoLogo = true;
        EngineHost.Use(new()
        {
            ProductName = "ResourcesTests",
            DataPath = Path.Combine(Folder, "Assets"),
            StreamingAssetsPath = Path.Combine(Folder, "Assets/StreamingAssets"),
            PersistentDataPath = Path.Combine(Folder, "files"),
            Platform = EnginePlatform.Linux,
            IsEditor = AppContext.TryGetSwitch(Editor, out var isEditor) && isEditor,
        });
        CrossPlatform.Link();
    }

    /// <summary>Runs a static lambda in an editor, which has libraries of its own.</summary>
    public static void InEditor(Action test)
    {
        AppContext.SetSwitch(Editor, true);
        try
        {
            Base.Tests.FreshBase.Run(test);
        }
        finally
        {
            AppContext.SetSwitch(Editor, false);
        }
    }
}
