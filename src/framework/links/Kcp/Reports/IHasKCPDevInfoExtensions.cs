namespace KXFrameWork.Net;

public static class IHasKCPDevInfoExtensions
{
    /// <summary>The client's address without its port.</summary>
    public static string ClientIP(this IHasKCPDevInfo info, string otherwise) =>
        info.ClientEndPoint?.Split(':')[0] is { } ip && ip.Visible() ? ip : otherwise;
}
