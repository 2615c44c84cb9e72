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

/// <summary><see cref="KXAppEngine"/> by another name.</summary>
public abstract class KXApplication : KXAppEngine;

public static class KXApplicationConfig
{
    /// <summary>Authoring tools make no folder for streaming assets.</summary>
    public static bool SkipAutoCreateDir { get; set; }
}

public sealed class KXApplicationImplInEngine : SingletonI<KXApplicationImplInEngine, IKXApplication>, IKXApplication
{
    public string ProjectRoot => KXAppEngine.ProjectRoot;
    public string TempFolder => KXAppEngine.TempFolder;
    public string DebugPath => KXAppEngine.DebugPath;
    public string XmlLogFolder => KXAppEngine.XmlLogFolder;
    public string DataPath => KXAppEngine.DataPath;
    public string PersistentDataPath => KXAppEngine.PersistentDataPath;
    public string StreamingAssetsPath => KXAppEngine.StreamingAssetsPath;
    public string ProductName => KXAppEngine.ProductName;
    public string EngineVersion => KXAppEngine.EngineVersion;
    public int Platform => KXAppEngine.Platform;
    public string PlatformShortName => KXEngineEnv.PlatformShortName;
    public bool IsEditor => KXAppEngine.IsEditor;
    public bool Playing => PlayStatusHelper.Playing;
    public int TargetFrameRate => KXAppEngine.TargetFrameRate;
    public string AppPubSN => AppPubSNHolder.Value;
    public string UserName => GameUserNameHolder.UserName;
    public int AppRunCount => AppRunCountHolder.Value;
}

public static class AppPubSNHolder
{
    private static string? value;

    /// <summary>Names the build in logs and reports: what was published, for which system, how compiled, which version, when.</summary>
    public static string Value => value ??= Make();

    private static string Make()
    {
        var parts = new List<string?>
        {
            Container.TryResolveNamed<string>(KXEngineEnv.OSExtraKey, false),
            Solo<IHasAppVersionKey>.One?.AppVersionKey is { } key && key.Visible() ? key : KXAppEngine.ProductName,
            KXEngineEnv.PlatformShortName + (KXEngineEnv.Platform == (int)EnginePlatform.IPhone ? "" : CodeLetter),
            KXCommon.KXShortVersion,
            KXEngineEnv.CurrentBuildMMDD,
        };
        return string.Join(' ', parts.Where(part => part is not null).Select(part => part!.Trim()));
    }

    private static string CodeLetter => AheadOfTimeHolder.Enabled switch
    {
        true => "C",
        false => "M",
        null => AheadOfTimeHolder.SupportExpressionCompile ? "m" : "c",
    };
}

/// <summary>Counts how often the program was started here.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class AppRunCountHolder
{
    private const string Key = "KXEngineEnv.GameStartCount";

    /// <summary>1 at the first start; 0 until it is known.</summary>
    public static int Value { get; private set; }

    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(static () =>
    {
        var preferences = World.Current.Preferences;
        Value = preferences.GetInt(Key, 1);
        preferences.Set(Key, Value + 1);
    });
}

public static class GameUserNameHolder
{
    /// <summary>The player who is logged in; empty before.</summary>
    public static string UserName { get; set; } = "";
}
