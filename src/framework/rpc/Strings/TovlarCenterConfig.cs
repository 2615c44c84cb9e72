namespace KXFrameWork.Rpc;

public static class TovlarCenterConfig
{
    /// <summary>Gets the numbers of names that were sent.</summary>
    public static bool DownLoadWhenRegisterString { get; set; } = true;
}
