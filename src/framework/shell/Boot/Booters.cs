using System.Diagnostics;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>From now on a service that is missing is an error; before, libraries ask for what may come later.</summary>
[KXInitOnBoot(127), KXExcludeFromScan]
public static class ContainerExceptionWakeup
{
    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(static () => Container.HideResolveException = false);
}

/// <summary>Lets the program bind what it has.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class AppIceBindBooter
{
    public static bool Enable_Do() => The<IAppIceBindArgs>.May?.AppIceBind is not null;
    public static void Do() => The<IAppIceBindArgs>.One.AppIceBind!();
}

/// <summary>Saves go to the player's folder, and a full disk is told on the main thread.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class FileSaverBooter
{
    public static bool Enable_Do() => The<IFileSaverArgs>.Exists && (PlatformAware.RunInMSConsole || KXEngineEnv.NeedElegantDispose);

    public static void Do()
    {
        if (The<IFileSaverArgs>.One.OnDiskFullMainThreaded is { } told)
            FileSaverConfig.OnDiskFull = message => KXFrameWork.Component.MainThreadDispatcherHolder.Post(() => told(message));
        FileSaverConfig.DefaultAppSavePath = KXAppEngine.PersistentDataPath;
    }
}

/// <summary>Loads the names that calls go by, as far as they came with the program.</summary>
[KXInitOnBoot(1025), KXExcludeFromScan]
public static class BasaltStringResourceBooter
{
    public static bool Enable_Do() => !KXRuntimeOptions.Has("No_BasaltString")
        && (!KXEngineEnv.IsEditor || KXRuntimeOptions.Has("BasaltString_LoadFromResource_InEditor"))
        && Solo<IRpcStringService>.Exists;

    public static void Do()
    {
        if (World.Current.Assets.BuiltIn.Get<TextAsset>(KXEngineEnv.BasaltStringsPBKey) is not { } names)
            return;
        DefaultLogger.Booter.Info("从资源目录加载BasaltString文件成功。");
        Solo<IRpcStringService>.One!.LoadPB(names.Bytes);
    }
}

/// <summary>Settles the second JSON engine, if the program brings one.</summary>
[KXInitOnBoot(1025), KXExcludeFromScan]
public static class SSJsonConfigBooter
{
    public static bool Enable_Do() => The<ISSJson>.Exists;

    public static void Do()
    {
        if (The<ISSJson>.May is not { } json)
            return;
        json.IncludeNullValuesInDictionaries = true;
        json.AOT_ForDictionary();
    }
}

/// <summary>Tells how much room the game takes, where that is quickly known.</summary>
[KXInitOnBoot(1054), KXExcludeFromScan]
public static class DiskUsageShow
{
    public static bool Enable_Do() => PlatformAware.IsRunningInWinPlayer;

    public static void Do()
    {
        Tell(static () => KXEngineIceTools.GetPersistentDiskSizeInfo);
        Tell(static () => Solo<IWinShell>.One?.GetDiskFolderSize(KXAppEngine.DataPath.ParentFolder(), "游戏安装目录") ?? "NA");
    }

    private static void Tell(Func<string> measure)
    {
        var start = Stopwatch.GetTimestamp();
        var text = measure();
        DefaultLogger.Booter.Warn("{0} 耗时{1}", text, Stopwatch.GetElapsedTime(start));
    }
}

public static class KXEngineIceTools
{
    /// <summary>The disk that holds the player's files, and how much they take.</summary>
    public static string GetPersistentDiskSizeInfo => Solo<IWinShell>.One is { SupportGetDiskSize: true } shell
        ? shell.GetDiskFolderSize(KXAppEngine.PersistentDataPath, "用户存储目录")
        : "NA";
}

/// <summary>Boots this layer alone, for programs that are no whole game. It takes the option "LowApp".</summary>
public static class KXLowApp
{
    private static readonly OneTimeRunHelper once = new();

    public static void SetupManualBootActionA() => SetupManualBootAction("SetupManualBootActionA");

    public static void SetupManualBootAction(string reason)
    {
        if (KXEngineEnv.IsEditor || !KXRuntimeOptions.Has("LowApp"))
            return;
        once.TryRunOnce(() =>
        {
            Mini.Success("手工Boot流程被设置: InDevice [by KXLowApp @{0}]", reason);
            BootLoaderConfig.ManulBootAction = static () =>
            {
                Dynamic.EngineLow.Link();
                OrderedManualBootLoader.Do();
            };
            BootLoader.Toucher.Do(nameof(KXLowApp));
        });
    }
}
