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
