namespace KXFrameWork.EG.Concurrency.Core;

public static class DefaultTheadPoolConfig
{
    public static bool EnableCounter { get; set; } = true;
}
