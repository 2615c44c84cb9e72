using K7.Battle;
using K7.BattleGUI;
using K7.GameMap;
using K7Engine.Runtime;
using KXFrameWork.Component;
using KXFrameWork.ConfigTable;
using QinglanValley;
using RV58.Bean;
using RV58.Shared.ServerShared.Event;
using Scripts.GUI.Logic;

namespace RV58;

/// <summary>One battle, from its order to its result.</summary>
public sealed class BattleProcedure() : GameProcedure("战斗")
{
    /// <summary>Where the order for the battle waits.</summary>
    internal const string Order = "BattleWarp";

    /// <summary>Where that waits which shall happen once the lobby is back.</summary>
    internal const string Afterwards = "OnEnter";

    private const string BattleScene = "Assets/Scenes/ABScenes/BattleScene";
    private const string Music = "Assets/BuildSource/Audios/musics/";

    private readonly Dictionary<string, object> _luaArgs = [];
    private bool _isBattleFinish, _isBattleWin, _isLogout;
    private BattleResultInfo? _Result;
    private BattleWarp? _battleWarp;

    protected override void OnEnter(IFsm<IProcedureManager> fsm)
    {
        Events.AddEventListener<string, BattleInstance>(SharedEventId.BattlePVEStart, BattlePVEStart);
        Events.AddEventListener(ClientEventID.Logout, OnLogout);
        base.OnEnter(fsm);
        // An earlier one may have failed after its player had left.
        _isBattleFinish = false;
        _battleWarp = fsm.GetData<BattleWarp>(Order);
        if (_battleWarp is null)
        {
            _logger.Error("战斗数据为空");
            Finish(false, null);
        }
        else
            UITools.BlockUIConnectTask(() => StartOrReturn(_battleWarp));
    }

    protected override void OnUpdate(IFsm<IProcedureManager> fsm, float elapseSeconds, float realElapseSeconds)
    {
        base.OnUpdate(fsm, elapseSeconds, realElapseSeconds);
        if (_isLogout)
        {
            (_isLogout, _isBattleFinish, _battleWarp) = (false, false, null);
            fsm.RemoveData(Order);
            BattleView.I?.EndBattle();
            ChangeState<LoginProcedure>(fsm);
            AnalyticsEventListeners.Logout();
            return;
        }
        if (_isBattleFinish)
            Return(fsm);
    }

    private void Return(IFsm<IProcedureManager> fsm)
    {
        UIManager.Instance.PrepareHiddenWindows();
        fsm.RemoveData(Order);
        var (order, isWin, result) = (_battleWarp, _isBattleWin, _Result);
        (_isBattleFinish, _battleWarp, _Result) = (false, null, null);
        fsm.SetData<Action>(Afterwards, () =>
        {
            // A journey has its own.
            if (order?.BattleType != BattleWarp.Type.Roguelike)
                LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_play_lobby_music");
            if (result is not null)
                order?.FinishCallback?.Invoke(isWin, result);
            else
                order?.CalledOff?.Invoke();
        });
        ChangeState<MainGameProcedure>(fsm);
    }

    protected override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown)
    {
        base.OnLeave(fsm, isShutdown);
        ScriptBridges.Battle = null;
        Events.RemoveEventListener<string, BattleInstance>(SharedEventId.BattlePVEStart, BattlePVEStart);
        Events.RemoveEventListener(ClientEventID.Logout, OnLogout);
    }

    /// <summary>A battle that can't begin has no result, and the player is back where he was.</summary>
    private async Task StartOrReturn(BattleWarp order)
    {
        try
        {
            await Start(order);
        }
        catch (Exception) when (_battleWarp == order)
        {
            Finish(false, null);
            UITools.DisplayPopInfo("战斗无法开始", PopKind.Refusal);
            throw;
        }
    }

    private async Task Start(BattleWarp order)
    {
        using var loading = UIManager.Instance.ShowWindow<LoadingPanelUI>();
        var scenes = World.Current.Scenes;
        await scenes.Load(BattleFactory.BATTLE_SCENE_PATH + "Level01_Mansion");
        if (_battleWarp != order)
            return;
        var stage = await scenes.Load(BattleScene, add: true);
        if (_battleWarp != order)
        {
            // He has logged out, and sees the title by now.
            scenes.Close(stage!);
            return;
        }
        var screen = BattleView.I ?? throw new InvalidOperationException($"{BattleScene} has no battle screen");
        screen.Decided = order.Decided;
        screen.SetBattleCloseEvent(Finish);
        PlayMusic();
        screen.InitPanels();
        screen.CreateTeam(order.Player!, new() { TeamId = 1, IsAI = true });
        BattleController.I!.Owner.Active = true;
        var key = Prepare(screen, order);
        UITools.BlockUIConnectTask(() => order.BattleType == BattleWarp.Type.Record
            ? screen.PlayRecord(order.RecordData!, order.ControlTeamId)
            : screen.StartBattle(key, order.BattleType == BattleWarp.Type.Roguelike ? order.Param : null));
        UIManager.Instance.HideAllWindows();
        UIManager.Instance.SetWindowStackIndex(WindowStackIndex.StackBattle);
    }

    /// <summary>Who fights, and who runs the battle.</summary>
    /// <returns>What the rules call this battle.</returns>
    private string Prepare(BattleView screen, BattleWarp order)
    {
        var kind = order.BattleType;
        var (left, right) = order.MeInfo is { Index: 1 } ? (order.EnemyInfo, order.MeInfo) : (order.MeInfo, order.EnemyInfo);
        (BattleController.I!.m_LeftNameText.Text, BattleController.I.m_RightNameText.Text) = (left?.Name ?? "", right?.Name ?? "");
        if (kind is BattleWarp.Type.PVP or BattleWarp.Type.Leitai or BattleWarp.Type.LeitaiPractice or BattleWarp.Type.Roguelike)
            screen.CreateTeam(order.Player!, order.Enemy!);
        if (kind == BattleWarp.Type.PVP)
        {
            var room = new SPvpBRClientV2();
            room.Lost += LoseRoom;
            screen.SetPvpServer(room);
            room.InitRoom(order.RoomInfo!, order.MeInfo!);
        }
        else if (kind != BattleWarp.Type.Record)
            screen.SetFakeServer();
        return kind switch
        {
            BattleWarp.Type.PVE or BattleWarp.Type.Roguelike => order.BattleKey ?? "",
            BattleWarp.Type.InfinityTower => "BattlePve#InfiniteTower:" + order.BattleKey,
            BattleWarp.Type.Farm => "BattlePve#FarmField:" + order.BattleKey,
            BattleWarp.Type.PVP => "BattlePvp",
            BattleWarp.Type.Leitai => "BattleLeitai",
            BattleWarp.Type.LeitaiPractice => "BattleLeitaiPractice",
            BattleWarp.Type.Record => "",
            _ => throw new ArgumentOutOfRangeException(nameof(order), kind, "Nobody knows this kind of battle"),
        };
    }

    private static void PlayMusic()
    {
        var pieces = BattleAudioManager.Instance.GetBattleMusics();
        if (pieces.Count > 0 && World.Current.Assets.Get<AudioClip>(Music + pieces[Random.Shared.Next(pieces.Count)]) is { } piece)
            AudioManager.Instance?.PlayBGM(piece, 0, false);
    }

    /// <summary>Without the host there is nobody to whom the result could be told, and no lobby to return to.</summary>
    private void OnLogout()
    {
        UIManager.Instance.CloseAllWindows();
        _isLogout = true;
    }

    /// <summary>The battle goes on without the player, so it has no result here.</summary>
    private void LoseRoom()
    {
        Finish(false, null);
        UITools.DisplayPopInfo("与房间断开了连接，你的队伍会自己打完这一局", PopKind.Refusal);
    }

    private void Finish(bool isWin, BattleResultInfo? result) => (_isBattleFinish, _isBattleWin, _Result) = (true, isWin, result);

    /// <summary>Some battles tell a story.</summary>
    private void BattlePVEStart(string battleKey, BattleInstance battle)
    {
        if (ConfigTable.Get<BattleFieldDataBean>(battleKey)?.AvgScript is not { Length: > 0 } script)
            return;
        _luaArgs.Clear();
        _luaArgs["battle"] = battle;
        ScriptBridges.Battle = battle;
        LuaExecutor.ExecuteLuaFileSimple(script, null, _luaArgs);
    }
}

/// <summary>Tells the game that a battle begins. The rules run beside the frames.</summary>
internal sealed class BattleStartListener : IBattleStartListener
{
    public void BattlePVEStart(string bfKey, BattleInstance battle) =>
        MT.RunOrPostNoWait(() => GameEventManager.Instance.Send(SharedEventId.BattlePVEStart, bfKey, battle));
}
