namespace KXFrameWork.Net;

public static class KCPClientLoggers
{
    public static readonly IKXLogger MainCtrl = KXLogManager.GetLogger("KCPCL0");
}
