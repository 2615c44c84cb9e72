namespace KXFrameWork.Net;

public static class KCPClientLoggers
{
    public static readonly IKXLogger MainCtrl = KXLogManager.GetLogger("KCPCL0");

    /// <summary>A line for each message, of the links that <c>KCPClientFactory.NeedTraceFunc</c> chooses.</summary>
    public static readonly IKXLogger Messages = KXLogManager.GetLogger("KCPCL1");

    /// <summary>The same for each datagram.</summary>
    public static readonly IKXLogger Datagrams = KXLogManager.GetLogger("KCPCL2");
}
