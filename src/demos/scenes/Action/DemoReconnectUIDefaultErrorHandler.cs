/*
 * Handles a failed action by raising DemoNet.NetDead, resetting the socket and starting a delayed
 * reconnect. The remembered client and socket number keep one broken socket from starting several.
 */
using KXFrameWork.Scut;
using ErrorCode = KXFrameWork.Scut.ErrorCode;

namespace KXFrameWork.Component.DemoOnly;

/// <summary>After an error the client waits, and then connects again and sends what was left.</summary>
public sealed class DemoReconnectUIDefaultErrorHandler
    : SingletonI<DemoReconnectUIDefaultErrorHandler, IActionClientDefaultErrorHandler>, IActionClientDefaultErrorHandler
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("GSOCKEH");

    private (IActionClient? Client, int Socket) last = (null, -1);

    /// <summary>Until the next try.</summary>
    public static float WaitSeconds { get; set; } = 5;

    public void OnActionError(IActionClient ActionClient, int socketSeqId, GameAction gameAction, ErrorCode errorCode, string errorInfo)
    {
        var what = "S#{0} M#{1} A#{2} [{3}-{4}]".f(socketSeqId, gameAction.MsgId, gameAction.ActionId, errorCode, errorInfo);
        // With socket 3 handled, a second error on 3 is ignored, but one on 4 or from a new client
        // is handled.
        if (last.Client == ActionClient && socketSeqId <= last.Socket)
        {
            logger.Debug("{0} 错误处理：该SOCK上的错误已经处理过了，忽略。", what);
            return;
        }
        last = (ActionClient, socketSeqId);
        logger.Info("{0}进入缺省错误处理流程。下一帧开始显示重连界面。", what);
        DemoNet.NetDead = true;
        ActionClient.ResetSocket();
        ActionClient.Context.ShowLoading = false;
        // Runs on by itself, so its exceptions are caught and logged here.
        Reconnect(ActionClient).CatchAndLog(logger).NoOp();
    }

    /// <summary>Another client may have taken its place meanwhile: that one is well.</summary>
    private static async Task Reconnect(IActionClient client)
    {
        await Frame.Next();
        logger.Info("{0}秒后重连", WaitSeconds);
        await Frame.Wait(WaitSeconds);
        // Comes before the return below, so a replaced client doesn't leave the flag up.
        DemoNet.NetDead = false;
        if (DemoNet.Instance != client)
            return;
        logger.Info("开始重连");
        client.ResetSocket();
        // Comes last, as the queue needs a fresh socket.
        client.ResumeActionQueue();
    }
}
