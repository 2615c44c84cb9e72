using System.Net.Sockets;

namespace KXFrameWork.Net;

partial class KCPClientAbstract
{
    private void InvokeEvent_MT(PlayerLinkStatus newStat)
    {
        Status = newStat;
        lock (history)
            history.Add(newStat);
        try
        {
            Event?.Invoke(this, newStat);
        }
        catch (Exception e)
        {
            // Who throws isn't called again.
            Event = null;
            if (!newStat.IsDead())
            {
                logger.Error(e, "调用Event [{0}] 回调出现异常，终止连接。", newStat);
                throw new ExitException(PlayerLinkStatus.CallbackException, "调用Event回调出现异常。", e);
            }
            logger.Error(e, "调用Event [{0}] 回调出现异常。", newStat);
            ExitMessage = "调用Event [{0}] 回调出现异常。原始退出消息：[{1}]".f0(newStat, ExitMessage);
            InvokeEvent_MT(PlayerLinkStatus.CallbackException);
        }
    }

    /// <summary>Ends the link. The first reason counts.</summary>
    protected void InvokeExitEvent_MT(PlayerLinkStatus newStatus, string message)
    {
        if (Status.IsDead())
        {
            logger.Warn("InvokeExitEvent_MT重入 C{0} {1} {2} omitted.", DisplayName, newStatus, message);
            return;
        }
        ExitMessage = message;
        CloseUDP();
        InvokeEvent_MT(newStatus);
    }

    /// <summary>Ends the link with an error.</summary>
    /// <param name="message">For errors that don't say how the link ends.</param>
    /// <param name="logged">What the log says, if that is something else.</param>
    protected void ProcessException_MT(Exception e, string message, string? logged = null)
    {
        if (e is ExitException exit)
        {
            InvokeExitEvent_MT(exit.Status, exit.Message);
            return;
        }
        if (e is SocketException error)
            logger.WarnOrError(!KCPGlobalOptions.LogNetErrorAsError, "[{0}:{1}] {2}", error.SocketErrorCode, error.Message, logged ?? message);
        else
            logger.Error(e, logged ?? message);
        InvokeExitEvent_MT(PlayerLinkStatus.InnerException, message);
    }
}
