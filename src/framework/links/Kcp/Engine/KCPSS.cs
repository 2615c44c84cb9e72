namespace KXFrameWork.Net;

/// <summary>The state of what all servers in this process share.</summary>
public static class KCPSS
{
    public static string SegPoolStatus() => GlobalSingleThreadPoolInServerHolder.GlobalSingleThreadPoolInServer?.Status ?? "NA";
}
