namespace K7Engine.Runtime;

/// <summary>One state of a machine.</summary>
public abstract class FsmState<T> where T : class
{
    /// <summary>Once, when the machine is made.</summary>
    protected internal virtual void OnInit(IFsm<T> fsm) { }

    protected internal virtual void OnEnter(IFsm<T> fsm) { }

    /// <summary>Each frame while it is the current one.</summary>
    protected internal virtual void OnUpdate(IFsm<T> fsm, float elapseSeconds, float realElapseSeconds) { }

    /// <param name="fsm">Its machine.</param>
    /// <param name="isShutdown">No other state follows.</param>
    protected internal virtual void OnLeave(IFsm<T> fsm, bool isShutdown) { }

    /// <summary>Once, when the machine is shut down.</summary>
    protected internal virtual void OnDestroy(IFsm<T> fsm) { }

    protected void ChangeState<TState>(IFsm<T> fsm) where TState : FsmState<T> => Expect(fsm).ChangeState<TState>();
    protected void ChangeState(IFsm<T> fsm, Type stateType) => Expect(fsm).ChangeState(stateType);

    private static IFsm<T> Expect(IFsm<T> fsm) => fsm ?? throw new ArgumentException("FSM is invalid.");
}
