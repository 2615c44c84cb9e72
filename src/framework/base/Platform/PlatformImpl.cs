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
