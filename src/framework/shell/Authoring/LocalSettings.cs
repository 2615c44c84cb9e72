namespace KXFrameWork.Common;

public sealed class LocalSettings : Asset
{
    public string RpcTestServerURL = "http://127.0.0.1:10005/";
}
