namespace KXFrameWork.Common;

/// <summary>The boot step that fills the pools, so that the first frames of play don't have to.</summary>
[KXInitOnBoot(127), KXExcludeFromScan]
public static class KXArrayPoolWarmUpCtrl
{
    public static bool Enable_Do() => Solo<IKXArrayPoolArgs>.Exists;

    public static void Do()
    {
        Solo<IKXArrayPoolArgs>.One!.Warmup();
        AdvBootLogger.Trace("ArrayPool预热结束");
    }
}
