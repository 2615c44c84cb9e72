namespace KXFrameWork.Rpc;

public enum RpcClientStatus
{
    Disconnected = 0,
    Connecting = 1,
    Connected = 2,
    /// <summary>For good.</summary>
    Destroyed = 3,
}
