using K7Engine.Runtime;
using QinglanValley;

namespace RV58;

/// <summary>A part of the game's flow that says when it begins and ends.</summary>
/// <param name="name">What it is called there, such as 登录.</param>
public abstract class GameProcedure(string name, string? initialized = null) : ProcedureBase
{
    protected IKXLogger _logger = null!;

    protected static GameEventManager Events => GameEventManager.Instance;

    protected override void OnInit(IFsm<IProcedureManager> fsm)
    {
        base.OnInit(fsm);
        _logger = KXLogManager.GetLogger(GetType().Name);
        _logger.Info($"{initialized ?? name}阶段初始化");
    }

    protected override void OnEnter(IFsm<IProcedureManager> fsm)
    {
        base.OnEnter(fsm);
        _logger.Info($"进入{name}阶段");
    }

    protected override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown)
    {
        base.OnLeave(fsm, isShutdown);
        _logger.Info($"退出{name}阶段");
    }
}

/// <summary>Makes what listens as long as the game runs.</summary>
public sealed class StartGameProcedure() : GameProcedure("游戏", "开始游戏")
{
    private const string Channel = "corvanesoft";

    protected override void OnEnter(IFsm<IProcedureManager> fsm)
    {
        base.OnEnter(fsm);
        VeloraEventManager.Instance.Init(Channel);
        AnalyticsEventListeners.RegisterEvent();
        new GlobalUIController().RegisterUIEvent();
        if (World.Current.Scenes.First<IBootScreen>(includeInactive: true) is null)
            ChangeState<LoginProcedure>(fsm);
        else
            ChangeState<HotPatchingProcedure>(fsm);
    }
}

/// <summary>Waits until the game's files are up to date.</summary>
public sealed class HotPatchingProcedure() : GameProcedure("热更新")
{
    private bool _hotPatchingFinish;

    protected override void OnEnter(IFsm<IProcedureManager> fsm)
    {
        base.OnEnter(fsm);
        Events.AddEventListener(IBootScreen.FinishHotPatching, Finish);
        if (World.Current.Scenes.First<IBootScreen>(includeInactive: true) is not { } screen)
        {
            _logger.Error("No boot screen in this scene");
            Finish();
            return;
        }
        ((Component)screen).Owner.Active = true;
        screen.Load();
    }

    protected override void OnUpdate(IFsm<IProcedureManager> fsm, float elapseSeconds, float realElapseSeconds)
    {
        base.OnUpdate(fsm, elapseSeconds, realElapseSeconds);
        if (_hotPatchingFinish)
            ChangeState<LoginProcedure>(fsm);
    }

    protected override void OnLeave(IFsm<IProcedureManager> fsm, bool isShutdown)
    {
        base.OnLeave(fsm, isShutdown);
        _hotPatchingFinish = false;
        Events.RemoveEventListener(IBootScreen.FinishHotPatching, Finish);
    }

    private void Finish() => _hotPatchingFinish = true;
}

/// <summary>Where films are made. It never ends.</summary>
public sealed class ZiruZudiduProcedure() : GameProcedure("摄影棚", "开始摄影棚");
