using K7Engine.Runtime;
using QinglanValley;

namespace RV58;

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
