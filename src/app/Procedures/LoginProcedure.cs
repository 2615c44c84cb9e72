using K7.ServerAPI;
using K7Engine.Runtime;
using KXFrameWork.Rpc.SignalR;
using QinglanValley;

namespace RV58;

/// <summary>From the login window to the lobby.</summary>
public sealed class LoginProcedure() : GameProcedure("登录")
{
    private const string LoginSuccess = "LoginSuccess";

    private bool _isLoginSuccess;
    private bool isListening;

    protected override void OnEnter(IFsm<IProcedureManager> fsm)
    {
        base.OnEnter(fsm);
        AudioManager.Instance?.SetTotalVolume(100);
        RpcClientBySignalROptions.PingInterval = TimeSpan.FromSeconds(15);
        RpcClientBySignalROptions.PingTimeoutInterval = TimeSpan.FromSeconds(10);
        RpcClientBySignalROptions.ConnectTimeout = TimeSpan.FromSeconds(5);
        Events.Send(ClientEventID.EnterLoginProcedure);
        Events.AddEventListener(LoginSuccess, OnLoginSuccess);
        // It stays, since a logout comes from the lobby.
        if (!isListening)
            Events.AddEventListener(ClientEventID.Logout, OnLogout);
        isListening = true;
        if (World.Current.Preferences.GetInt("AntiAliasing") is var samples and (0 or 2 or 4 or 8))
            World.Current.Screen.Samples = Math.Max(1, samples);
    }

    protected override void OnUpdate(IFsm<IProcedureManager> fsm, float elapseSeconds, float realElapseSeconds)
    {
        base.OnUpdate(fsm, elapseSeconds, realElapseSeconds);
        if (!_isLoginSuccess)
            return;
        ChangeState<MainGameProcedure>(fsm);
        _isLoginSuccess = false;
    }

    protected override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown)
    {
        base.OnLeave(fsm, isShutdown);
        Events.RemoveEventListener(LoginSuccess, OnLoginSuccess);
    }

    private void OnLoginSuccess()
    {
        _isLoginSuccess = true;
        _logger.Info("{0} 登录成功", GameHostApiCtrl.Current?.Root?.Uid);
    }

    private void OnLogout()
    {
        _isLoginSuccess = false;
        GameHostApiCtrl.LoginOut();
    }
}
