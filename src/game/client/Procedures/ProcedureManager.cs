namespace K7Engine.Runtime;

/// <inheritdoc cref="IProcedureManager"/>
public sealed class ProcedureManager : BehaviourSingleton<ProcedureManager>, IProcedureManager
{
    private IFsmManager? m_FsmManager;
    private IFsm<IProcedureManager>? m_ProcedureFsm;

    public ProcedureBase? CurrentProcedure => (ProcedureBase?)Fsm.CurrentState;
    public float CurrentProcedureTime => Fsm.CurrentStateTime;

    private IFsm<IProcedureManager> Fsm => m_ProcedureFsm ?? throw new InvalidOperationException("You must initialize procedure first.");

    public void Initialize(IFsmManager fsmManager, params ProcedureBase[] procedures)
    {
        m_FsmManager = fsmManager ?? throw new ArgumentException("FSM manager is invalid.");
        m_ProcedureFsm = fsmManager.CreateFsm<IProcedureManager>(this, procedures);
    }

    public void StartProcedure<T>() where T : ProcedureBase => Fsm.Start<T>();
    public void StartProcedure(Type procedureType) => Fsm.Start(procedureType);
    public bool HasProcedure<T>() where T : ProcedureBase => Fsm.HasState<T>();
    public bool HasProcedure(Type procedureType) => Fsm.HasState(procedureType);
    public T? GetProcedure<T>() where T : ProcedureBase => Fsm.GetState<T>();
    public ProcedureBase? GetProcedure(Type procedureType) => (ProcedureBase?)Fsm.GetState(procedureType);

    public override void Destroy()
    {
        if (m_ProcedureFsm is { IsDestroyed: false } fsm)
            m_FsmManager!.DestroyFsm(fsm);
        (m_ProcedureFsm, m_FsmManager) = (null, null);
    }
}
