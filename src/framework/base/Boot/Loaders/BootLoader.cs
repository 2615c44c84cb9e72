namespace KXFrameWork.Common;

/// <summary>
/// Starts the framework, once: with the program's own boot action, or else with the classes that say by their attributes
/// that they boot. Whoever needs the framework first starts it.
/// </summary>
public static class BootLoader
{
    /// <summary>Where the boot writes what it did as source, if it is asked to.</summary>
    public static string? GenCode => BootLoaderConfig.GenCode ? PlatformAware.InTemp("_BootCode.cs") : null;

    private static void Boot()
    {
        KXBasic.Touch();
        if (BootLoaderConfig.LogStackTrace)
        {
            Mini.Warn("BootLoader()");
            Mini.ShowFullStackTrace(true);
        }
        try
        {
            if (BootLoaderConfig.ManulBootAction is { } action)
            {
                Announce("手工Boot");
                action();
            }
            else
                new AttributeBoot().Do();
        }
        finally
        {
            ApplicationEventHub.InvokeBeforeBootCompleted();
            ApplicationEventHub.InvokeWhenBooted();
        }
    }

    internal static void Announce(string what) =>
        Mini.Warn(BootLoaderConfig.EnableWarnLog, $"★☆★☆★☆★☆★☆★☆  -= {what}!!! =- ☆★☆★☆★☆★☆★☆★☆★☆★");

    public static class Toucher
    {
        private static readonly OneTimeRunHelper boot = new();
        private static readonly OneTimeRunHelper touch = new();

        /// <summary>The boot has begun.</summary>
        public static bool Inited => boot.Runned;

        /// <summary>Who wanted the framework first, and when.</summary>
        public static string? TouchStatus { get; private set; }
        public static DateTime TouchDT { get; private set; }
        public static string TouchAge => (DateTime.UtcNow - TouchDT).FormatTimeSpanShort();

        /// <summary>
        /// Returns when the framework has booted; at once where the boot itself calls, on whatever thread. What the boot
        /// throws reaches only the caller that ran it.
        /// </summary>
        public static void Do(string memo)
        {
            boot.TryRunOnce(Boot);
            touch.TryRunOnce(() =>
            {
                (TouchStatus, TouchDT) = (memo, DateTime.UtcNow);
                AdvBootLogger.Trace("BootLoader.Touch({0})", memo);
            });
        }
    }
}
