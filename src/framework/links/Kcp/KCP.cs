namespace KXFrameWork.Net;

/// <summary>Links the links to rooms.</summary>
public sealed class KCP : AbsDynamicLinkLibrary<KCP>
{
    public const string KCPVer = "2021-0526超时区间可设";

    public static void Link()
    {
        if (Linked(nameof(KCP)))
            return;
        // Room services are called with them.
        DorrinContext.Default.AddAssemblies(nameof(KCP), typeof(KCP).Assembly);
        OrderedManualBootLoader.Add(
            typeof(KXUDPPingHelperSetup), 1024, nameof(KXUDPPingHelperSetup), KXUDPPingHelperSetup.Enable_IceBind, KXUDPPingHelperSetup.IceBind);
    }
}
