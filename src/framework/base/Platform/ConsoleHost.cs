using System.Net;
using System.Reflection;
using System.Runtime.InteropServices;

namespace MLib;

internal sealed class ConsoleHost : IPlatformHost
{
    public static readonly ConsoleHost Instance = new();

    public PlatformKind? TargetPlatform => null;
    public bool IsEditor => false;
    public IMLibBasicSupport BasicSupport => MLibBasicSupportWin.Instance;
    public IMLibSupport Support => MLibSupportWin.Instance;

    public DeviceInfo Device { get; } = new()
    {
        Name = Environment.MachineName,
        OperatingSystem = RuntimeInformation.OSDescription,
        ProcessorType = RuntimeInformation.ProcessArchitecture.ToString(),
        ProcessorCount = Environment.ProcessorCount,
        SystemMemoryMB = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20),
    };

    public void ConsoleOut(string msg) => Console.WriteLine(msg);
}

/// <summary>The folders of a console program. It sets them first of all: they are read once.</summary>
public static class MLibSupportConfigWin
{
    public static string? ProjectRoot { get; set; }
    public static string? TempRoot { get; set; }
}

public static class MainAsmHolder
{
    /// <summary>The main module of a console program whose entry is elsewhere, such as a test runner.</summary>
    public static Assembly? MainAsmUserDefined { get; set; }
}

public sealed class MLibSupportWin : IMLibSupport
{
    public static readonly MLibSupportWin Instance = new();

    private MLibSupportWin() { }

    public Assembly? MainAssembly => MainAsmHolder.MainAsmUserDefined ?? Assembly.GetEntryAssembly();
    public string? DeviceIdLong => null;
    public string? DeviceSimpleInfo => null;
    public string? ProjectRoot { get; } = MLibSupportConfigWin.ProjectRoot ?? "./";
    public string? TempRoot { get; } = MLibSupportConfigWin.TempRoot;

    public string GetSysUser()
    {
        try
        {
            var program = Path.GetFileNameWithoutExtension(Assembly.GetEntryAssembly()?.Location);
            return $"{program}.{ShortUser(Environment.UserName)}.{Environment.MachineName}";
        }
        catch (Exception e)
        {
            MLibBasicSupportWin.Instance.Warn("获取系统用户异常 {0}", e);
            return "NA";
        }
    }

    private static string ShortUser(string name) =>
        name.Replace("Administrator", "X", StringComparison.Ordinal).Replace("SYSTEM", "S", StringComparison.Ordinal);
}

/// <summary>Writes to the text console, a colour for each kind of line.</summary>
public sealed class MLibBasicSupportWin : IMLibBasicSupport
{
    public static readonly MLibBasicSupportWin Instance = new();

    private MLibBasicSupportWin() { }

    public string Name => "WIN";
    public int FrameCount => -1;

    /// <summary>An information line can ask for another colour with a mark in its text.</summary>
    public void Info(string format, params object?[] args)
    {
        var line = LogText.Format(format, args);
        var (mark, color) =
            line.Contains('₪') ? ("₪", ConsoleColor.Green)
            : line.Contains('₴') ? ("₴", ConsoleColor.Red)
            : line.Contains('₹') ? ("₹", ConsoleColor.Gray)
            : (null, ConsoleColor.White);
        Write(color, mark is null ? line : line.Replace(mark, "", StringComparison.Ordinal));
    }

    public void Gray(string format, params object?[] args) => Write(ConsoleColor.Gray, LogText.Format(format, args));
    public void Error(string format, params object?[] args) => Write(ConsoleColor.Red, LogText.Format(format, args));
    public void Warn(string format, params object?[] args) => Write(ConsoleColor.Yellow, LogText.Format(format, args));
    public void Success(string format, params object?[] args) => Write(ConsoleColor.Green, LogText.Format(format, args));

    public void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds) =>
        servicePoint.ConnectionLeaseTimeout = milliseconds;

    private static void Write(ConsoleColor color, string line)
    {
        try { ColorConsole.WriteLine(color, line); }
        catch (Exception e) when (e is IOException or ObjectDisposedException) { }
    }
}

internal static class ColorConsole
{
    public static void WriteLine(ConsoleColor color, string line)
    {
        lock (ConsoleSyncObjHolder.The)
        {
            var before = Console.ForegroundColor;
            Console.ForegroundColor = color;
            try { Console.WriteLine(line); }
            finally { Console.ForegroundColor = before; }
        }
    }
}

public static class ConsoleSyncObjHolder
{
    /// <summary>Held for one line, so that its colour and its text stay together.</summary>
    public static readonly object The = new();
}
