namespace KXFrameWork.Rpc;

/// <summary>A call with one argument.</summary>
public class CallInfoSimple : CallInfo
{
    public Type? TypeArg { get; set; }
    public object? Ret { get; set; }
    public object? Arg { get; set; }
}
