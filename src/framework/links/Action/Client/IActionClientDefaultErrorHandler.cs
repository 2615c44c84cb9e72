namespace KXFrameWork.Scut;

/// <summary>Hears of what went wrong with an action that has no callback for it.</summary>
public interface IActionClientDefaultErrorHandler
{
    void OnActionError(IActionClient ActionClient, int socketSeqId, GameAction gameAction, ErrorCode errorCode, string errorInfo);
}
