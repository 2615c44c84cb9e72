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
        var title = Retitle(command);
        var start = new ProcessStartInfo(exe, arg) { CreateNoWindow = noWindow };
        if (workDir.Visible())
            start.WorkingDirectory = workDir;
        Run(start, $"程序执行异常[{command}]");
        Retitle(title);
    }

    /// <summary>What the program writes to its standard output. Fails when the program does.</summary>
    public static string CaptureConsole(string exe, string arg) =>
        Run(new ProcessStartInfo(exe, arg) { RedirectStandardOutput = true }, $"程序执行错误 {exe} {arg} ");

    /// <summary>Names the console's window where it can tell its old name.</summary>
    /// <returns>That name.</returns>
    private static string? Retitle(string? title)
    {
        if (title is null || !OperatingSystem.IsWindows())
            return null;
        try
        {
            var old = Console.Title;
            Console.Title = title;
            return old;
        }
        catch (IOException)
        {
            // A program without a console.
            return null;
        }
    }

    private static string Run(ProcessStartInfo start, string error)
    {
        using var process = Process.Start(start)!;
        var output = start.RedirectStandardOutput ? process.StandardOutput.ReadToEnd() : "";
        process.WaitForExit();
        Mini.ThrowIfFalse(process.ExitCode == 0, error);
        return output;
    }
}
