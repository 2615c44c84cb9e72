namespace KXFrameWork.Rpc.Impl;

[KXService("_SysInfo")]
public static class RpcStatus
{
    /// <summary>How much was sent and received, and how many calls of each kind.</summary>
    [KXSMethodLong]
    public static string Get() =>
        $"打包[{Utils.TotalWriteSize.ToGMKBB()} {Utils.PackCounts}], 拆包[{RpcService.TotalReadSize.ToGMKBB()} {RpcService.ParseCounts}]";
}
