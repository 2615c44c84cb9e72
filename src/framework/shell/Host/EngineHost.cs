using System.Runtime.InteropServices;
using Microsoft.Win32;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Makes the base library part of a game with an engine instead of a console program.</summary>
public sealed class EngineHost : IPlatformHost
{
    /// <summary>In letters. Desktops keep what programs say there in a file, and something may fail in each frame.</summary>
    private const long MostErrors = 10_000_000;

    /// <summary>In seconds. What goes wrong in each frame is in the log once a minute, with its number.</summary>
    private const int LogInterval = 60;

    private static long errors;

    private readonly MLibBasicSupportEngine console;
    private readonly MLibSupportEngine support;

    private EngineHost(EngineFacts facts)
    {
        Facts = facts;
        Device = Describe();
        console = new(facts);
        support = new(this);
    }

    public EngineFacts Facts { get; }
    public PlatformKind? TargetPlatform => Facts.TargetPlatform;
    public bool IsEditor => Facts.IsEditor;
    public IMLibBasicSupport BasicSupport => console;
    public IMLibSupport Support => support;

    /// <summary>The graphics card joins when a window is open.</summary>
    public DeviceInfo Device { get; private set; }

    /// <summary>First of all, on the main thread: facts that were read earlier would contradict these.</summary>
    public static EngineHost Use(EngineFacts facts)
    {
        var host = new EngineHost(facts);
        PlatformImpl.UseHost(host);
        // It holds all that the player has, and what his game host is reached by.
        facts.PersistentDataPath.CreatePrivateDir();
        PlatformAware.ResetMainThreadId();
        var all = KXRuntimeOptions.Has("Log_Terminal");
        EngineConsole.Written += (kind, text, stack) => Tell(all, kind, text, stack);
        AppDomain.CurrentDomain.UnhandledException += static (_, e) => KXLogManager.ReportCrash(e.ExceptionObject);
        TaskScheduler.UnobservedTaskException += static (_, e) => DefaultLogger.Uncatched.Error(e.Exception, "任务异常，无人处理");
        KXBasicEngineSetter.Touch();
        return host;
    }

    public void SetGraphics(string name, int memoryMB = 0) => Device = Device with { GraphicsName = name, GraphicsMemoryMB = memoryMB };

    public void ConsoleOut(string msg) => EngineConsole.Info(msg);

    public string? PackagedText(string key) => World.CurrentOrNull?.Assets.BuiltIn.Get<TextAsset>(key)?.Text;

    /// <summary>
    /// Whoever started the game from a terminal sees its errors, with the option "Log_Terminal" every line. The log has errors and warnings,
    /// once there is one.
    /// </summary>
    private static void Tell(bool all, LineKind kind, string text, string? stack)
    {
        if (kind is LineKind.Error or LineKind.Warning && KXLogManager.Binded)
            ConsoleTarget.HandOver(() =>
            {
                if (kind == LineKind.Error)
                    DefaultLogger.One.ErrorByInterval(LogInterval, "{0}", text);
                else
                    DefaultLogger.One.WarnByInterval(LogInterval, "{0}", text);
            });
        if (kind is LineKind.Error or LineKind.Exception)
        {
            if (Interlocked.Add(ref errors, text.Length + (stack?.Length ?? 0)) < MostErrors)
                Console.Error.WriteLine(stack is null ? text : $"{text}\n{stack}");
        }
        else if (all)
            Console.WriteLine(text);
    }

    private static DeviceInfo Describe() => new()
    {
        UniqueIdentifier = (OperatingSystem.IsWindows()
            ? Registry.GetValue(@"HKEY_LOCAL_MACHINE\SOFTWARE\Microsoft\Cryptography", "MachineGuid", null) as string
            : FirstLine("/etc/machine-id")) ?? "",
        Name = Environment.MachineName,
        Model = FirstLine("/sys/devices/virtual/dmi/id/product_name") ?? "",
        OperatingSystem = RuntimeInformation.OSDescription,
        ProcessorType = RuntimeInformation.ProcessArchitecture.ToString(),
        ProcessorCount = Environment.ProcessorCount,
        SystemMemoryMB = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20),
    };

    private static string? FirstLine(string file)
    {
        try
        {
            return File.Exists(file) ? File.ReadLines(file).FirstOrDefault()?.Trim() : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
