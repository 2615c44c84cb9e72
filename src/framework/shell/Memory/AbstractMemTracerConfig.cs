namespace KXFrameWork.Common;

public static class AbstractMemTracerConfig
{
    public static bool Disabled { get; set; }
    public static float DefaultRefreshSeconds { get; set; } = 86400;
}
