namespace KXFrameWork.Common;

/// <summary>Would send the console's lines to a logger. It stays off: that logger writes to the console.</summary>
[KXInitOnBoot(4097), KXExcludeFromScan]
public static class MiniLogOverrider
{
    public static bool Enable_Do() => false;
    public static void Do() => KXSharedPoolFiber.TheOne.Enqueue(static () => Mini.OverrideLog(KXLogManager.GetLogger("Mini")));
}
