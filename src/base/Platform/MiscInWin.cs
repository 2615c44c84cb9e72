using System.Diagnostics;
using System.Reflection;

namespace MLib;

/// <summary>Runs other programs and waits for them; tells which one this is.</summary>
public static class MiscInWin
{
    private static Assembly? optionalEntryAssembly;

    /// <summary>Stands for the program where the platform names none. It can be replaced, but not taken away.</summary>
    public static Assembly? OptionalEntryAssembly
    {
        get => optionalEntryAssembly;
        set => optionalEntryAssembly = value ?? optionalEntryAssembly;
    }

    public static Assembly? SafeRootAssembly => Assembly.GetEntryAssembly() ?? OptionalEntryAssembly;

    /// <summary>The beginning of time when the program is no file.</summary>
    public static DateTime GetCurrentExeBuildTimeUTC() =>
        SafeRootAssembly is { Location: { Length: > 0 } file } ? File.GetLastWriteTimeUtc(file) : default;

    /// <summary>Fails when the program does.</summary>
    /// <param name="dryRun">Only writes what would run.</param>
    public static void StartConsoleExe(string exe, string arg, bool dryRun, bool noWindow, string? workDir)
    {
        var command = $"{exe} {arg}";
        if (dryRun)
        {
            Mini.Gray("模拟 {0}", command);
            return;
        }
        Mini.Info(command);
        var start = new ProcessStartInfo(exe, arg) { CreateNoWindow = noWindow };
        if (workDir.Visible())
            start.WorkingDirectory = workDir;
        Run(start, $"程序执行异常[{command}]");
    }

    /// <summary>What the program writes to its standard output. Fails when the program does.</summary>
    public static string CaptureConsole(string exe, string arg) =>
        Run(new ProcessStartInfo(exe, arg) { RedirectStandardOutput = true }, $"程序执行错误 {exe} {arg} ");

    private static string Run(ProcessStartInfo start, string error)
    {
        using var process = Process.Start(start)!;
        var output = start.RedirectStandardOutput ? process.StandardOutput.ReadToEnd() : "";
        process.WaitForExit();
        Mini.ThrowIfFalse(process.ExitCode == 0, error);
        return output;
    }
}
