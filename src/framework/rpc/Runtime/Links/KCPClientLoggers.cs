namespace KXFrameWork.Net;

public static class KCPClientLoggers
{
    public static readonly IKXLogger MainCtrl = KXLogManager.GetLogger("KCPCL0");

    /// <summary>A line for each message, of the links that <c>KCPClientFactory.NeedTraceFunc</c> chooses.</summary>
    public static readonly IKXLogger Messages = KXLogManager.GetLogger("KCPCL1");

    /// <summary>A line for each datagram of these links.</summary>
    public static readonly IKXLogger Datagrams = KXLogManager.GetLogger("KCPCL2");

    /// <summary>A line for each round: why the link woke up, and how its engine stands.</summary>
    public static readonly IKXLogger Rounds = KXLogManager.GetLogger("KCPCL3");

    /// <summary>A line for each segment.</summary>
    public static readonly IKXLogger Segments = KXLogManager.GetLogger("KCPCLX");
}
