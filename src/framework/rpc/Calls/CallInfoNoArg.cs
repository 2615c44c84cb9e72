namespace KXFrameWork.Rpc;

public class CallInfoNoArg : CallInfo
{
    public object? Ret { get; set; }
}
