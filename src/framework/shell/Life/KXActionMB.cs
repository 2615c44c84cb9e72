namespace KXFrameWork.Common;

/// <summary>Carries the routines of the framework: delayed calls, downloads, probes.</summary>
[KXInitOnBoot(4096), KXExcludeFromScan]
public sealed class KXActionMB : SingletonMB<KXActionMB, KXActionMB>
{
    /// <summary>Makes it before anybody delays something.</summary>
    public static void WarmUp() => OnPlayInvoker.DoIfPlayAndRegister(static () => Instance.Warmup());

    public void Warmup() { }
}
