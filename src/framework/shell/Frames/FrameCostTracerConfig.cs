namespace KXFrameWork.Common;

public static class FrameCostTracerConfig
{
    public static bool Enabled { get; set; }
}
