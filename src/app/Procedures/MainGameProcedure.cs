using Corvane.ResourceManager;
using K7Engine.Runtime;
using QinglanValley;
using RV58.GameDemo;
using Scripts.GUI.Logic;

namespace RV58;

/// <summary>The lobby and all its windows, until the player fights or leaves.</summary>
public sealed class MainGameProcedure() : GameProcedure("主游戏")
{
    private bool _isLogout, _isEnterBattle;
    private BattleWarp? _battleWarp;

    protected override void OnEnter(IFsm<IProcedureManager> fsm)
    {
        base.OnEnter(fsm);
        Events.AddEventListener(ClientEventID.Logout, OnLogout);
        Events.AddEventListener<BattleWarp>(ClientEventID.BattleStart, OnBattleStart);
        UITask.RunAndLogError(() => Open(fsm));
        if (World.Current.Scenes.Find(RezuDiroDideLuaRuntime.SceneObjectName) is null)
            new SceneObject(RezuDiroDideLuaRuntime.SceneObjectName).Add<RezuDiroDideLuaRuntime>();
    }

    protected override void OnUpdate(IFsm<IProcedureManager> fsm, float elapseSeconds, float realElapseSeconds)
    {
        base.OnUpdate(fsm, elapseSeconds, realElapseSeconds);
        if (_isLogout)
        {
            // Whoever leaves doesn't fight any more.
            (_isLogout, _isEnterBattle) = (false, false);
            ChangeState<LoginProcedure>(fsm);
            AnalyticsEventListeners.Logout();
        }
        else if (_isEnterBattle)
        {
            fsm.SetData(BattleProcedure.Order, _battleWarp);
            // It knows the windows that wait for its end, and would keep them in memory.
            (_isEnterBattle, _battleWarp) = (false, null);
            ChangeState<BattleProcedure>(fsm);
        }
    }

    protected override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown)
    {
        Events.RemoveEventListener(ClientEventID.Logout, OnLogout);
        Events.RemoveEventListener<BattleWarp>(ClientEventID.BattleStart, OnBattleStart);
        base.OnLeave(fsm, isShutdown);
    }

    private static async Task Open(IFsm<IProcedureManager> fsm)
    {
        var afterwards = fsm.GetData<Action>(BattleProcedure.Afterwards);
        fsm.RemoveData(BattleProcedure.Afterwards);
        ModsAtStart.IsLoading = true;
        var isThere = await LobbyScene.Open();
        // Without its window, which a mod may have spoilt, the lobby leads nowhere.
        ModsAtStart.IsLoading = isThere && UIManager.Instance.GetWindow<MainPanel>() is null;
        if (isThere)
            afterwards?.Invoke();
    }

    private void OnLogout()
    {
        UIManager.Instance.CloseAllWindows();
        _isLogout = true;
    }

    private void OnBattleStart(BattleWarp order)
    {
        (_isEnterBattle, _battleWarp) = (true, order);
        // Nobody goes anywhere else in the frames before it begins.
        UITools.BlockUIConnectTask(async () => await Frame.Until(() => !_isEnterBattle));
    }
}
