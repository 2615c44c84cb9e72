namespace KXFrameWork.Common;

public class KXYieldInstruction<T> : KXVoidYieldInstruction
{
    public T? Result { get; private set; }

    public void OnSuccess(T value)
    {
        Result = value;
        OnSuccess();
    }
}
