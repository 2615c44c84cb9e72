/*
 * Runs the game's flow as one state machine whose states are procedures and whose owner is the
 * manager itself. Initialize has the FSM manager create the machine, StartProcedure enters the
 * first procedure, and procedures then switch through the machine. ProcedureComponent makes the
 * calls in that order: it builds the procedures from class names, initializes the manager, waits
 * for Frame.End and starts the entrance. Before Initialize and after Destroy, members that read
 * the machine throw.
 */
namespace K7Engine.Runtime;

/// <summary>The game's flow: it is in one procedure at a time.</summary>
public interface IProcedureManager
{
    ProcedureBase? CurrentProcedure { get; }
    float CurrentProcedureTime { get; }

    void Initialize(IFsmManager fsmManager, params ProcedureBase[] procedures);

    void StartProcedure<T>() where T : ProcedureBase;
    void StartProcedure(Type procedureType);
    bool HasProcedure<T>() where T : ProcedureBase;
    bool HasProcedure(Type procedureType);
    T? GetProcedure<T>() where T : ProcedureBase;
    ProcedureBase? GetProcedure(Type procedureType);
}

/// <summary>One part of the game's flow: login, lobby, battle. It changes to the next with <c>ChangeState&lt;LoginProcedure&gt;(fsm)</c>.</summary>
public abstract class ProcedureBase : FsmState<IProcedureManager>;

/// <inheritdoc cref="IProcedureManager"/>
public sealed class ProcedureManager : BehaviourSingleton<ProcedureManager>, IProcedureManager
{
    /// <summary>
    /// Kept so that Destroy can return the machine to the manager that made it.
    /// </summary>
    private IFsmManager? m_FsmManager;
    private IFsm<IProcedureManager>? m_ProcedureFsm;

    /// <summary>
    /// The cast holds because Initialize accepts nothing but ProcedureBase objects as states.
    /// </summary>
    public ProcedureBase? CurrentProcedure => (ProcedureBase?)Fsm.CurrentState;
    public float CurrentProcedureTime => Fsm.CurrentStateTime;

    /// <summary>
    /// The members that need the machine go through here, so that use before Initialize fails with
    /// a clear message instead of a null reference.
    /// </summary>
    private IFsm<IProcedureManager> Fsm => m_ProcedureFsm ?? throw new InvalidOperationException("You must initialize procedure first.");

    public void Initialize(IFsmManager fsmManager, params ProcedureBase[] procedures)
    {
        m_FsmManager = fsmManager ?? throw new ArgumentException("FSM manager is invalid.");
        // The machine has no name and the type argument is the interface, so FsmManager files it
        // under IProcedureManager alone and throws if such a machine is still there.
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
        // The machine may have been shut down already, as when FsmManager is destroyed first; then
        // only the fields are cleared. The pattern also covers a manager that was not initialized.
        if (m_ProcedureFsm is { IsDestroyed: false } fsm)
            m_FsmManager!.DestroyFsm(fsm);
        (m_ProcedureFsm, m_FsmManager) = (null, null);
    }
}

/// <summary>Begins the game's flow, from the scene that opens first.</summary>
public sealed class ProcedureComponent : EngineSingleton<ProcedureComponent>
{
    private static readonly IKXLogger _logger = KXLogManager.GetLogger("ProcedureComponent");

    /// <summary>The full names of all procedures' classes.</summary>
    public List<string> m_AvailableProcedureTypeNames = [];

    /// <summary>The one that begins.</summary>
    public string m_EntranceProcedureTypeName = "";

    /// <summary>
    /// Set in OnLoad; the members below can't be used before that.
    /// </summary>
    private IProcedureManager m_ProcedureManager = null!;

    public ProcedureBase? CurrentProcedure => m_ProcedureManager.CurrentProcedure;
    public float CurrentProcedureTime => m_ProcedureManager.CurrentProcedureTime;

    public bool HasProcedure<T>() where T : ProcedureBase => m_ProcedureManager.HasProcedure<T>();
    public bool HasProcedure(Type procedureType) => m_ProcedureManager.HasProcedure(procedureType);
    public T? GetProcedure<T>() where T : ProcedureBase => m_ProcedureManager.GetProcedure<T>();
    public ProcedureBase? GetProcedure(Type procedureType) => m_ProcedureManager.GetProcedure(procedureType);

    protected override void OnLoad() => m_ProcedureManager = ProcedureManager.Instance;

    protected override async void OnStart()
    {
        if (MakeProcedures() is not { } procedures)
            return;
        // The entrance must be one of the listed procedures, since only those become states of the
        // machine.
        if (Array.Find(procedures, procedure => procedure.GetType().FullName == m_EntranceProcedureTypeName) is not { } entrance)
        {
            _logger.Error("Entrance procedure is invalid.");
            return;
        }
        // Lookups work from here on, while the first procedure is entered only after the wait.
        m_ProcedureManager.Initialize(FsmManager.Instance, procedures);
        await Frame.End();
        m_ProcedureManager.StartProcedure(entrance.GetType());
    }

    private ProcedureBase[]? MakeProcedures()
    {
        // One slot per name, in the list's order: three names fill indexes 0 to 2. The array is
        // returned only when full.
        var procedures = new ProcedureBase[m_AvailableProcedureTypeNames.Count];
        for (var i = 0; i < procedures.Length; i++)
        {
            var name = m_AvailableProcedureTypeNames[i];
            if (TypeNames.Find(name) is not { } type)
            {
                _logger.Error($"Can not find procedure type '{name}'.");
                return null;
            }
            // Abstract and unrelated classes are turned away before anything is constructed, so
            // they end in the log message and not in an exception or a stray object.
            if (!typeof(ProcedureBase).IsAssignableFrom(type) || type.IsAbstract || Activator.CreateInstance(type) is not ProcedureBase procedure)
            {
                _logger.Error($"Can not create procedure instance '{name}'.");
                return null;
            }
            procedures[i] = procedure;
        }
        return procedures;
    }
}
