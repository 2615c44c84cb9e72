using System.Runtime.CompilerServices;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The program's folders and facts, as the engine tells them. Tools and tests without an engine get made-up ones.</summary>
public abstract class KXAppEngine
{
    static KXAppEngine()
    {
        if (PlatformImpl.Host is EngineHost host)
        {
            var facts = host.Facts;
            ProjectRoot = facts.ProjectRoot;
            TempFolder = ProjectRoot.Sub("_KXTemp").CreateDir();
            MustAgree("ProjectRoot", ProjectRoot, PlatformAware.ProjectRoot);
            MustAgree("TempFolder", TempFolder, PlatformAware.TempFolder);
            DataPath = facts.DataPath;
            PersistentDataPath = facts.PersistentDataPath;
            StreamingAssetsPath = facts.StreamingAssetsPath;
            ProductName = facts.ProductName;
            EngineVersion = facts.EngineVersion;
            Platform = (int)facts.Platform;
            IsEditor = facts.IsEditor;
            TargetFrameRate = facts.TargetFrameRate;
            if (IsEditor && !KXApplicationConfig.SkipAutoCreateDir)
                StreamingAssetsPath.CreateDir();
        }
        else
        {
            ProjectRoot = PlatformAware.ProjectRoot!.CreateDir();
            TempFolder = PlatformAware.TempFolder!.CreateDir();
            DataPath = ProjectRoot.Sub("Assets");
            StreamingAssetsPath = DataPath.Sub("StreamingAssets");
            PersistentDataPath = TempFolder.Sub("Persistent");
            ProductName = "FakeProduct";
            EngineVersion = "2018.2.20F1";
            Platform = (int)EnginePlatform.Windows;
            IsEditor = true;
            TargetFrameRate = 30;
        }
        DebugPath = TempFolder.Sub("Debug").CreateDir();
        XmlLogFolder = PersistentDataPath.Sub(IsEditor && PlatformAware.EngineContext ? "XmlLogE" : "XmlLog");
    }

    /// <summary>All files of the framework go below it.</summary>
    public static string ProjectRoot { get; }

    public static string TempFolder { get; }
    public static string DebugPath { get; }

    /// <summary>The log files, and what configures them.</summary>
    public static string XmlLogFolder { get; }

    /// <summary>The program's content, read only.</summary>
    public static string DataPath { get; }

    /// <summary>What outlives an update of the program.</summary>
    public static string PersistentDataPath { get; }

    public static string StreamingAssetsPath { get; }
    public static string ProductName { get; }
    public static string EngineVersion { get; }

    /// <summary>An <see cref="EnginePlatform"/>.</summary>
    public static int Platform { get; }

    public static bool IsEditor { get; }

    /// <summary>At start.</summary>
    public static int TargetFrameRate { get; }

    public static string InTemp(string path) => TempFolder.Sub(path);

    /// <summary>Settles the facts now, so that a wrong folder stops the boot before anything is written.</summary>
    public static void Touch() => RuntimeHelpers.RunClassConstructor(typeof(KXAppEngine).TypeHandle);

    private static void MustAgree(string what, string here, string? below)
    {
        if (here != below)
            throw new Exception($"MW程序编写错误：{what}不一致[{here}] [{below}]");
    }
}
