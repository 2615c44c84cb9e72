namespace KXFrameWork.Net;

public sealed class KCPRunningInfoGlobal : KXSingleton<KCPRunningInfoGlobal>
{
    private int count;

    /// <summary>Engines that are alive in this process.</summary>
    public int KCPLibCount => Volatile.Read(ref count);

    internal void Add(int engines) => Interlocked.Add(ref count, engines);
}
