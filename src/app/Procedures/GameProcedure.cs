using K7Engine.Runtime;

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
