using System.Globalization;
using System.Net;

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

public static class Utils
{
    /// <summary>How long a link may wait, in milliseconds.</summary>
    /// <param name="wakeUpTime">When its engine has something to do, or <see cref="KCPLib.Never"/>.</param>
    /// <param name="min">When that has passed.</param>
    public static int CalcTimeOut(uint wakeUpTime, uint now, int min, int max, PlayerLinkStatus status)
    {
        if (wakeUpTime == KCPLib.Never && status == PlayerLinkStatus.Closing2)
            return KCPGlobalOptions.ExitWaitAfterClosing2;
        return wakeUpTime > now ? (int)Math.Min((uint)max, wakeUpTime - now) : min;
    }

    /// <summary>Names a client's link on a server.</summary>
    public static string GetFullLocalKey(int sid, EndPoint endpoint) => endpoint + sid.ToString(CultureInfo.InvariantCulture);
}
