namespace KXFrameWork.Common;

public static class DefaultLogger
{
    public static readonly IKXLogger One = KXLogManager.GetLogger("Default");
    public static readonly IKXLogger Booter = KXLogManager.GetLogger("Booter");
    public static readonly IKXLogger Mem = KXLogManager.GetLogger("Mem");
    public static readonly IKXLogger Perf = KXLogManager.GetLogger("Perf");
    public static readonly IKXLogger Uncatched = KXLogManager.GetLogger("Fatal");
    public static readonly IKXLogger Xls2XML = KXLogManager.GetLogger("Xls2XML");
    public static readonly IKXLogger Test = KXLogManager.GetLogger("Test");
    public static readonly IKXLogger PlugIn = KXLogManager.GetLogger("PlugIn");
    public static readonly IKXLogger I = One;
}
