namespace KXFrameWork.Rpc;

public class CallInfoNoArgVoid : CallInfo;
