/*
 * Answers an action error with a logged warning that carries the action's id; the error code and
 * text are not logged, and nothing is retried or closed.
 */
namespace KXFrameWork.Scut;

public sealed class TrapActionClientDefaultErrorHandler : KXSingleton<TrapActionClientDefaultErrorHandler>, IActionClientDefaultErrorHandler
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    public void OnActionError(IActionClient ActionClient, int socketSeqId, GameAction gameAction, ErrorCode errorCode, string errorInfo) =>
        logger.Warn("Action#{0} 出现错误，当前的缺省错误处理程序并没有做任何事情。", gameAction.ActionId);
}
