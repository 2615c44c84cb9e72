using K7Engine.Runtime.Event;
using KXFrameWork.Scut.RPC;
using QinglanValley;

namespace K7.ServerAPI;

/// <summary>The login that the game has now.</summary>
public static class GameHostApiCtrl
{
    private static readonly Lock _syncObj = new();
    private static GameHostApi? _api;
    private static int _LongCallSeq;

    static GameHostApiCtrl()
    {
        RunWhenExitEditMode.Create(Destroy);
        // Before its link hears of it: calls that break off then ask whether their login is still there.
        ApplicationEventHub.OnExit += Destroy;
    }

    /// <summary>Null before the login and after the logout.</summary>
    public static GameHostApi? Current => _api;

    public static string Url { get; private set; } = "http://127.0.0.1:10005";

    /// <summary>The player is too young to go on for long.</summary>
    public static bool IsMinor { get; private set; }

    /// <summary>Begins a new login, in place of the one before. Whether the host was reached shows in the calls that follow.</summary>
    public static async Task<GameHostApi> Init(string? url)
    {
        GameHostApi api;
        lock (_syncObj)
        {
            _api?.Destroy("复位");
            _api = api = new();
        }
        if (!string.IsNullOrEmpty(url))
            Url = url;
        await api.Init(Url);
        return api;
    }

    public static async Task<GameHost_TokenLogin> TokenLogin(string token)
    {
        var api = _api!;
        var reply = await api.TokenLogin(token, KXJsonFacade.ToJson(api.AnalyticsExtra) ?? "");
        if (reply.RetCode == TokenLoginRetCode.Success)
            api.SetToken(reply.UserSessionToken, reply.Uid);
        if (reply.AutoExitCountDown > 0)
        {
            IsMinor = true;
            UITask.RunAndLogError(() => AutoExit(reply.AutoExitCountDown, api));
        }
        return reply;
    }

    /// <summary>Tells a young player when it is time to stop.</summary>
    public static Task AutoExit(int seconds) => AutoExit(seconds, _api);

    public static void LoginOut()
    {
        IsMinor = false;
        Destroy();
    }

    public static void Destroy()
    {
        lock (_syncObj)
        {
            var last = _api;
            _api = null;
            last?.Destroy("复位");
        }
    }

    public static bool IsConnected() => _api?.IsConnected() ?? false;

    public static void TestLongCallNoAuth() => TestLongCall(needAuth: false);
    public static void TestLongCallAuth() => TestLongCall(needAuth: true);

    private static async Task AutoExit(int seconds, GameHostApi? login)
    {
        await Frame.Wait(seconds);
        // By now somebody else may play.
        if (IsMinor && login == _api)
            UITools.ShowConfirmBox("您已处于禁用时间段，系统将强制下线休息，请合理安排游戏时间，注意休息。",
                () => GameEventManager.Instance.Send(ClientEventID.Logout));
    }

    /// <summary>For developers: answers that take their time, in any order.</summary>
    private static async void TestLongCall(bool needAuth)
    {
        var suffix = needAuth ? "_NeedAuth" : "";
        var client = _api!.RpcClient!;
        try
        {
            DefaultLogger.Test.Info(await client.Expect<string>().CallAsync1("MWDevTest_Echo" + suffix, "Hello"));
        }
        catch (RpcExceptionClient e)
        {
            DefaultLogger.Test.Error(e, "调用Echo" + suffix + "失败");
        }
        var first = _LongCallSeq;
        for (var i = 0; i < 3; i++)
            Call(_LongCallSeq++);
        DefaultLogger.Test.Success("LongCall{0}调用出去[{1}, {2}, {3}]", suffix, first, first + 1, first + 2);

        async void Call(int seq)
        {
            try
            {
                var reply = await client.Expect<Boxed<int, int>>().CallAsync3("MWDevTest_LongCall" + suffix, "some", seq, 5000);
                DefaultLogger.Test.Info("LongCall_{0}#{1}: {2}", suffix, seq, reply.Value1);
            }
            catch (RpcExceptionClient e)
            {
                DefaultLogger.Test.Error(e, "调用LongCall{0}#{1}失败".f(suffix, seq));
            }
        }
    }
}
