namespace KXFrameWork.Common;

public sealed class SimpleYieldInstruction : IWaitable
{
    private volatile bool completed;

    public bool Completed => completed;
    public bool KeepWaiting => !completed;
    public void OnCompleted() => completed = true;
}
