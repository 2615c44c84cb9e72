using System.Reflection;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The one place to ask where the code runs: thread, platform, folders, device.</summary>
public abstract class PlatformAware
{
    private static int mainThreadId;

    public static IMLibBasicSupport MLibBasicSupport => MLibMin.MLibBasicSupport;
    public static IMLibSupport MLibSupport => MLibMin.MLibSupport;

    /// <summary>The thread that <see cref="ResetMainThreadId"/> recorded; until then, the first that asked.</summary>
    public static int MainThreadID
    {
        get
        {
            var known = Volatile.Read(ref mainThreadId);
            if (known != 0)
                return known;
            var current = Environment.CurrentManagedThreadId;
            known = Interlocked.CompareExchange(ref mainThreadId, current, 0);
            return known == 0 ? current : known;
        }
    }

    public static bool IsInMainThread => Environment.CurrentManagedThreadId == MainThreadID;
    public static bool NotInMainThread => !IsInMainThread;
    public static bool InBKThread => !IsInMainThread;
    public static string ThreadName => IsInMainThread ? "主线程" : "后台线程";
    public static string ThreadNameWithId => $"{ThreadName}#{Environment.CurrentManagedThreadId}";

    public static void ResetMainThreadId()
    {
        var current = Environment.CurrentManagedThreadId;
        var before = Interlocked.Exchange(ref mainThreadId, current);
        if (before != 0 && before != current)
            PlatformImpl.ConsoleOut($"主线程ID变化 [{before:000}]>[{current:000}]");
    }

    public static bool RunInMSConsole => PlatformImpl.RunInMSConsole;
    public static bool EngineContext => !RunInMSConsole;
    public static bool NoEngineContext => RunInMSConsole;
    public static bool IsEditor => PlatformImpl.IsEditor;

    public static bool? UsingAheadOfTime => AheadOfTimeHolder.Enabled;
    public static bool SupportExpressionCompile => AheadOfTimeHolder.SupportExpressionCompile;
    public static bool CanUseExpression => SupportExpressionCompile && !LazyHolder.NoExpression;

    public static PlatformKind? TargetPlatform => PlatformImpl.TargetPlatform;
    public static bool IsTargetWindowsPlayer => TargetPlatform == PlatformKind.WindowsPlayer;
    public static bool IsEditorOrTargetWindowsPlayer => IsTargetWindowsPlayer || (EngineContext && IsEditor);
    public static bool IsRunningInIOS => RunsOn(PlatformKind.IosPlayer);
    public static bool IsRunningInAndroid => RunsOn(PlatformKind.Android);
    public static bool IsRunningInWinPlayer => RunsOn(PlatformKind.WindowsPlayer);
    public static bool IsRunningInIOSorAndroid => IsRunningInIOS || IsRunningInAndroid;
    public static bool IsRunningInEnginePlayer => EngineContext && !IsEditor;

    public static string GetCurrentTargetPlatformStr() => TargetPlatform switch
    {
        PlatformKind.WindowsPlayer => "win",
        PlatformKind.IosPlayer => "ios",
        PlatformKind.Android => "android",
        _ => "na",
    };

    public static string? ProjectRoot => KXBasic.ProjectRoot;
    public static string? TempFolder => KXBasic.TempFolder;

    /// <summary>A path in the framework's temp folder; fails while no such folder is known.</summary>
    public static string InTemp(string file) => TempFolder!.Sub(file);

    public static Assembly? MainAssembly => MLibSupport.MainAssembly;
    public static string SysUser => MLibSupport.GetSysUser();
    public static string DeviceSimpleInfo => MLibSupport.DeviceSimpleInfo ?? "NA";
    public static string DeviceId => DeviceIdSource.Get();

    private static bool RunsOn(PlatformKind kind) => !IsEditor && TargetPlatform == kind;

    private static class LazyHolder
    {
        public static readonly bool NoExpression = KXRuntimeOptions.Has("NoCodeExpression", false);
    }
}

/// <summary>
/// Names this device. The id selects the device's remote configuration, so a device that tells nothing about itself gets
/// a random id of its own, kept beside the runtime options.
/// </summary>
internal static class DeviceIdSource
{
    private const string OptionFile = "DeviceId.txt";
    private static readonly Lazy<string> made = new(MakeAndKeep);

    public static string Get()
    {
        if (Kept() is { } chosen)
            return chosen;
        if (MLibMin.MLibSupport.DeviceIdLong is { } told and not IMLibSupport.DeviceIdLongDefault)
            return told.MD5ShortG();
        return PlatformImpl.RunInMSConsole && NetFacts.GetDeviceIdByMac() is var mac and not "NA" ? mac : made.Value;
    }

    private static string? Kept() =>
        KXRuntimeOptions.Folder is null ? null : KXRuntimeOptions.ReadOrDefault(OptionFile, null);

    private static string MakeAndKeep()
    {
        var id = Guid.NewGuid().ToString("N");
        if (KXRuntimeOptions.Folder is null)
            return id;
        var file = KXRuntimeOptions.FilePath(OptionFile);
        try
        {
            // A second process may be doing the same: the first name in place holds for both.
            var draft = $"{file}.{id}".CreateDirForFile();
            File.WriteAllText(draft, id);
            File.Move(draft, file, overwrite: false);
            return id;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return Kept() ?? id;
        }
    }
}
