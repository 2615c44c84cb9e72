using KXFrameWork.Rpc;
using RV58.Server.Shared;

namespace QinglanValley;

/// <summary>
/// Answers what happens to the game as a whole: it opens the first window of the login and of the lobby, and tells the player when
/// the game host is lost. Made once; it listens as long as the program runs.
/// </summary>
public sealed class GlobalUIController : UIControllerBase
{
    public override void RegisterUIEvent()
    {
        var events = GameEventManager.Instance;
        events.AddEventListener(ClientEventID.EnterLoginProcedure, () => Solo<IGameWindows>.One?.ShowLogin());
        events.AddEventListener(ClientEventID.EnterMainProcedure, () => Solo<IGameWindows>.One?.ShowOrRestoreLobby());
        events.AddEventListener<string, Action<bool>>(ClientEventID.OnCheckNeedReconnection, AskForReconnection);
        events.AddEventListener<string>(ClientEventID.OnConnectionBroken, reason => LeaveAfter($"网络连接断开,退出登录，原因:{reason}"));
        events.AddEventListener<CallInfo>(ClientEventID.OnServerCallError, call => LeaveAfter(MessageOf(call)));
    }

    private static void AskForReconnection(string message, Action<bool>? answer) =>
        UIManager.Instance.ShowWindow<MessageBox>()?.ShowMessage(
            // The game host of this machine waits until there is room again.
            (FileSaveCleaner.IsDiskFull(KXAppEngine.PersistentDataPath) ? "存储空间不足，请清理后点击确认重试" : "网络发生了一点问题，点击确认尝试重新连接")
                + "，点击取消将回到登录界面。",
            confirm: () => answer?.Invoke(true),
            cancel: () =>
            {
                answer?.Invoke(false);
                LogOut();
            },
            unanswered: () => answer?.Invoke(false));

    private static void LeaveAfter(string message) => UITools.ShowConfirmBox(message, LogOut);

    private static void LogOut() => GameEventManager.Instance.Send(ClientEventID.Logout);

    private static string MessageOf(CallInfo call) =>
        call.ErrorCode == ErrorCode.NeedAuth ? NeedAuthCode.GetCodeMessage(call.ErrorMsg) : "服务器调用出错，退出登录";
}
