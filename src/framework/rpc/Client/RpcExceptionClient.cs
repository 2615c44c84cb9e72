namespace KXFrameWork.Rpc;

/// <summary>A call that failed, with its record.</summary>
public class RpcExceptionClient(CallInfo callInfo) : Exception($"[{callInfo.ErrorCode}] {callInfo.ErrorMsg}")
{
    public CallInfo CallInfo => callInfo;
    public ErrorCode ErrorCode => callInfo.ErrorCode;
    public string? ErrorMsg => callInfo.ErrorMsg;
}
