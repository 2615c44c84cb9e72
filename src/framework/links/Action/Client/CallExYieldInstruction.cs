/*
 * Keeps the outcome of one call until somebody looks: OnCompleted or OnError fills it in, and the
 * waiting code polls Completed before it reads Success, Result or ErrorMsg.
 */
namespace KXFrameWork.Scut;

/// <summary>The end of a call, for those who look in each frame whether it is there.</summary>
public sealed class CallExYieldInstruction<T>
{
    private Action? _SuccessCallback;

    public bool Completed { get; private set; }
    public ErrorCode ErrorCode { get; private set; }
    public string ErrorMsg { get; private set; } = "";
    public T? Result { get; private set; }

    public bool Success
    {
        get
        {
            // Throws while the call is still running.
            Mini.ThrowIfFalse(Completed, "CallExYieldInstruction还未完成");
            return ErrorCode == ErrorCode.Success;
        }
    }

    public void SetCallback(Action? callback) => _SuccessCallback = callback;

    public void OnCompleted(T? ret)
    {
        (ErrorCode, Result, Completed) = (ErrorCode.Success, ret, true);
        // Comes after the assignments, so the callback can read Result.
        _SuccessCallback?.Invoke();
    }

    public void OnError(ErrorCode ec, string error) => (ErrorCode, ErrorMsg, Completed) = (ec, error, true);
}
