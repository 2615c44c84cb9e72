namespace KXFrameWork.Scut;

/// <summary>Why an awaited request has no result.</summary>
public sealed class ActionAsyncException(ErrorCode errorCode, string errorInfo) : Exception($"{errorCode}:{errorInfo}")
{
    public ErrorCode ErrorCode => errorCode;
    public string ErrorInfo => errorInfo;
}
