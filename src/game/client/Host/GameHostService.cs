namespace K7.ServerAPI;

/// <summary>What the game host says unasked. Whoever listens hears it on the main thread.</summary>
[KXService]
public static class GameHostService
{
    public static event EventHandler<SMsg_PushDown>? OnMsgFromServer;
    public static event EventHandler<SMsg_Chat>? OnChatFromServer;
    public static event EventHandler? OnNewMailFromServer;
    public static event EventHandler<string>? OnSystemMsgFromServer;
    public static event EventHandler<string>? OnSystemChatFromServer;
    public static event EventHandler<MatchResult>? OnBeginMatchResult;

    [KXRPC]
    public static void MsgDownFromServer(SMsg_PushDown msg)
    {
        EngineConsole.Info("收到服务器发的消息:{0}，内容：{1}".f(msg.Type, msg.Msg));
        MT.RunOrPostNoWait(() => OnMsgFromServer?.Invoke(null, msg));
    }

    [KXRPC]
    public static void ChatDownFromServer(SMsg_Chat msg) => MT.RunOrPostNoWait(() => OnChatFromServer?.Invoke(null, msg));

    [KXRPC]
    public static void NewMailFromServer(string input) => MT.RunOrPostNoWait(() => OnNewMailFromServer?.Invoke(null, EventArgs.Empty));

    [KXRPC]
    public static void SystemMsgFromServer(string msg) => MT.RunOrPostNoWait(() => OnSystemMsgFromServer?.Invoke(null, msg));

    [KXRPC]
    public static void SystemChatFromServer(string msg) => MT.RunOrPostNoWait(() => OnSystemChatFromServer?.Invoke(null, msg));

    [KXRPC]
    public static void BeginMatchResult(MatchResult msg) => MT.RunOrPostNoWait(() => OnBeginMatchResult?.Invoke(null, msg));
}

/// <summary>Lets the game host replace all data of the player.</summary>
[KXService]
public sealed class GameHostClientService
{
    [KXInject] public RpcClientContext? _ClientContext { get; set; }

    [KXRPC]
    public Task SyncGameData(string saveStr, int serverVersion)
    {
        DefaultLogger.One.Info("SyncGameData 重新同步数据");
        var api = (GameHostApi)_ClientContext!.AppState!;
        return UITask.Run(() => api.ReSetDomain(saveStr, serverVersion));
    }
}

/// <summary>Takes differences of single objects. Those of the player come with the answers, so there is nothing to do.</summary>
[KXService]
public sealed class ClientService
{
    [KXInject] public RpcClientContext? _ClientContext { get; set; }

    [KXRPC]
    public void OnObjPushedFromServer(SimpleUpdateInfo sui) { }
}
