namespace KXFrameWork.Common;

public static class KXBasicConfig
{
    /// <summary>Starts without the banner.</summary>
    public static bool NoLogo { get; set; }

    /// <summary>Tells in a console program too who first used the framework.</summary>
    public static bool ShowStacktraceInConsole { get; set; }
}
