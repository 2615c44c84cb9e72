using K7Engine.Runtime;
using QinglanValley;

namespace RV58;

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
