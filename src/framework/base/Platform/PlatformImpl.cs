using System.Net;
using System.Reflection;

namespace MLib;

/// <summary>The host that this process runs in: an engine, or a plain console when nobody named one.</summary>
public static class PlatformImpl
{
    private static IPlatformHost? host;

    /// <summary>Settled by the first read; every fact of the platform goes through here.</summary>
    public static IPlatformHost Host =>
        Volatile.Read(ref host) ?? Interlocked.CompareExchange(ref host, ConsoleHost.Instance, null) ?? ConsoleHost.Instance;

    /// <summary>Has to come before anything else of the framework, since facts read earlier would contradict the host.</summary>
    public static void UseHost(IPlatformHost newHost)
    {
        var current = Interlocked.CompareExchange(ref host, newHost, null);
        if (current is not null && current != newHost)
            throw new AppCodeBugException($"程序编写错误：平台已经是[{current.GetType().Name}]，UseHost必须最先调用");
    }

    public static PlatformKind? TargetPlatform => Host.TargetPlatform;
    public static bool IsEditor => Host.IsEditor;
    public static bool RunInMSConsole => Host is ConsoleHost;
    public static void ConsoleOut(string msg) => Host.ConsoleOut(msg);
}

/// <summary>
/// What an engine tells the base library about the program and the machine. The composition root gives it to
/// <see cref="PlatformImpl.UseHost"/>; a process without one is a console program.
/// </summary>
public interface IPlatformHost
{
    /// <summary>Null for a system that has no code of its own, such as a Linux desktop.</summary>
    PlatformKind? TargetPlatform { get; }

    bool IsEditor { get; }
    IMLibBasicSupport BasicSupport { get; }
    IMLibSupport Support { get; }
    DeviceInfo Device { get; }

    /// <summary>Writes one line as it stands, without colour or lock.</summary>
    void ConsoleOut(string msg);

    /// <summary>A text that comes with the program, null when there is none of that name. For the thread that boots.</summary>
    string? PackagedText(string key) => null;
}

/// <summary>What differs between an engine and a console program. Null means not known yet: ask again later.</summary>
public interface IMLibSupport
{
    /// <summary>What <see cref="DeviceIdLong"/> says when the system refuses to tell; it names no device.</summary>
    const string DeviceIdLongDefault = "CANNOTGET.deviceUniqueIdentifier";

    /// <summary>The module that holds the program's own code.</summary>
    Assembly? MainAssembly { get; }

    string? DeviceIdLong { get; }
    string? DeviceSimpleInfo { get; }

    /// <summary>The folder that the framework may write to.</summary>
    string? ProjectRoot { get; }

    string? TempRoot { get; }

    /// <summary>Who runs the program, for logs.</summary>
    string GetSysUser();
}

/// <summary>
/// Where lines go that are written before and beside the loggers. Implementations take calls from any thread and never
/// throw: whoever logs must not fail because the console does.
/// </summary>
public interface IMLibBasicSupport
{
    /// <summary>The frame being drawn; negative off the main thread and where nothing is drawn.</summary>
    int FrameCount { get; }

    void Gray(string format, params object?[] args);
    void Info(string format, params object?[] args);
    void Error(string format, params object?[] args);
    void Warn(string format, params object?[] args);
    void Success(string format, params object?[] args);

    /// <summary>From now on information and warning lines come without a stack trace, where they had one.</summary>
    void SuppressStackTrace() { }

    void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds);
}

/// <summary>The machine as its system describes it. What is unknown stays empty or 0.</summary>
public sealed record DeviceInfo
{
    public string UniqueIdentifier { get; init; } = "";
    public string Name { get; init; } = "";
    public string Model { get; init; } = "";
    public string OperatingSystem { get; init; } = "";
    public string ProcessorType { get; init; } = "";
    public int ProcessorCount { get; init; }
    public int SystemMemoryMB { get; init; }
    public string GraphicsName { get; init; } = "";
    public int GraphicsMemoryMB { get; init; }
}

/// <summary>The systems that patch lists and reports tell apart, with the codes they use for them.</summary>
public enum PlatformKind
{
    WindowsPlayer = 2,
    IosPlayer = 8,
    Android = 11,
}
