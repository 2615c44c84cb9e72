using KXFrameWork.EG.Concurrency.Fibers;

namespace KXFrameWork.Common;

/// <summary>The fiber for whoever needs none of his own. It never stops.</summary>
public static class KXSharedPoolFiber
{
    private static readonly Lazy<KXPoolFiber> one = new(static () => KXPoolFiber.StartNew("KXShared"));

    public static KXPoolFiber TheOne => one.Value;
}
