namespace KXFrameWork.Rpc;

/// <summary>One call of a client. A service that has it injected learns when the call was answered or has failed, and gives back what it held.</summary>
public sealed class RpcCallScope : IDisposable
{
    public event Action? Ended;

    public void Dispose() => Ended?.Invoke();
}
