/*
 * Turns a list of class names into procedure objects and starts the one named as entrance. OnLoad
 * fetches the ProcedureManager, to which the properties and lookups here forward. OnStart then
 * builds the procedures, hands them to the manager together with the FsmManager, and starts the
 * entrance after waiting for Frame.End. A name that can't be resolved is logged and ends the start
 * before the manager is initialized.
 */
namespace K7Engine.Runtime;

/// <summary>Begins the game's flow, from the scene that opens first.</summary>
public sealed class ProcedureComponent : EngineSingleton<ProcedureComponent>
{
    private static readonly IKXLogger _logger = KXLogManager.GetLogger("ProcedureComponent");

    /// <summary>The full names of all procedures' classes.</summary>
    public List<string> m_AvailableProcedureTypeNames = [];

    /// <summary>The one that begins.</summary>
    public string m_EntranceProcedureTypeName = "";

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
        // Compared with Type.FullName, so namespace and case must match. An empty list of names
        // ends here too, as there is nothing to find in it.
        if (Array.Find(procedures, procedure => procedure.GetType().FullName == m_EntranceProcedureTypeName) is not { } entrance)
        {
            _logger.Error("Entrance procedure is invalid.");
            return;
        }
        // Must come before StartProcedure, which throws while the manager has no machine.
        m_ProcedureManager.Initialize(FsmManager.Instance, procedures);
        await Frame.End();
        m_ProcedureManager.StartProcedure(entrance.GetType());
    }

    /// <summary>
    /// All or nothing: the first name that fails gives null, so no flow begins with procedures
    /// missing.
    /// </summary>
    private ProcedureBase[]? MakeProcedures()
    {
        var procedures = new ProcedureBase[m_AvailableProcedureTypeNames.Count];
        for (var i = 0; i < procedures.Length; i++)
        {
            var name = m_AvailableProcedureTypeNames[i];
            if (TypeNames.Find(name) is not { } type)
            {
                _logger.Error($"Can not find procedure type '{name}'.");
                return null;
            }
            // The type tests come first because CreateInstance throws for an abstract class; it
            // also needs a public parameterless constructor.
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
