using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Lines about the course of the boot, for those who look into it.</summary>
public static class AdvBootLogger
{
    public static bool Enable { get; set; } = KXRuntimeOptions.Has("Log_AdvBoot", false);

    public static void Trace(string format, params object?[] args)
    {
        if (Enable)
            Mini.Info("**BOOT** " + LogText.Format(format, args));
    }
}

/// <summary>
/// Finds phases of the start that never end. A phase leaves a file while it runs; the next start reports and removes
/// the files it finds.
/// </summary>
public static class AppBootHaltTracer
{
    private const string FolderName = "AppBootHaltTracer";
    private static readonly OneTimeRunHelper report = new();

    public static DisposeHelperT<string> Do(string module)
    {
        Before(module);
        return DisposeHelper.Create(module, After);
    }

    public static void Before(string module)
    {
        report.TryRunOnce(ReportHalted);
        FileOf(module).WriteAllBytes([]);
    }

    public static void After(string module)
    {
        report.TryRunOnce(ReportHalted);
        FileOf(module).Delete();
    }

    private static string FileOf(string module) => PlatformAware.InTemp(FolderName).Sub(module);

    private static void ReportHalted()
    {
        var folder = new DirectoryInfo(PlatformAware.InTemp(FolderName));
        if (!folder.Exists)
            return;
        var logger = KXLogManager.GetLogger("BootHalt");
        foreach (var file in folder.GetFiles())
        {
            var age = DateTime.UtcNow - file.LastWriteTimeUtc;
            logger.Fatal("{0} 无法启动 {1}前", file.Name, age.FormatTimeSpanShort());
            file.FullName.Delete();
        }
    }
}
