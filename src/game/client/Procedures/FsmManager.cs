/*
 * Keeps state machines in a dictionary keyed by owner type and name, and drives them as one engine
 * singleton. CreateFsm builds a machine and files it under its key; lookups and DestroyFsm form
 * the same key again, the generic overloads by name from typeof(T). On update the machines are
 * copied to a scratch list and ticked from there, so that states can change the dictionary
 * meanwhile. When the manager is destroyed, it shuts down the machines still filed.
 */
namespace K7Engine.Runtime;

/// <summary>All state machines, by the class of their owner and a name; without a name it is empty.</summary>
public interface IFsmManager
{
    int Count { get; }

    bool HasFsm<T>(string name = "") where T : class;
    bool HasFsm(Type ownerType, string name = "");
    IFsm<T>? GetFsm<T>(string name = "") where T : class;
    FsmBase? GetFsm(Type ownerType, string name = "");
    FsmBase[] GetAllFsms();
    void GetAllFsms(List<FsmBase> results);

    IFsm<T> CreateFsm<T>(T owner, params IReadOnlyCollection<FsmState<T>> states) where T : class;
    IFsm<T> CreateFsm<T>(string name, T owner, params IReadOnlyCollection<FsmState<T>> states) where T : class;

    /// <summary>Shuts it down. False if there was none.</summary>
    bool DestroyFsm<T>(string name = "") where T : class;

    /// <inheritdoc cref="DestroyFsm{T}(string)"/>
    bool DestroyFsm(Type ownerType, string name = "");

    /// <inheritdoc cref="DestroyFsm{T}(string)"/>
    bool DestroyFsm<T>(IFsm<T> fsm) where T : class;

    /// <inheritdoc cref="DestroyFsm{T}(string)"/>
    bool DestroyFsm(FsmBase fsm);
}

/// <inheritdoc cref="IFsmManager"/>
public sealed class FsmManager : EngineSingleton<FsmManager>, IFsmManager
{
    private readonly Dictionary<TypeNamePair, FsmBase> m_Fsms = [];
    /// <summary>
    /// Filled anew by OnUpdate; a field, so that no list is allocated per frame.
    /// </summary>
    private readonly List<FsmBase> m_TempFsms = [];

    public int Count => m_Fsms.Count;

    public bool HasFsm<T>(string name = "") where T : class => HasFsm(typeof(T), name);
    public bool HasFsm(Type ownerType, string name = "") => m_Fsms.ContainsKey(Key(ownerType, name));
    public IFsm<T>? GetFsm<T>(string name = "") where T : class => (IFsm<T>?)GetFsm(typeof(T), name);
    public FsmBase? GetFsm(Type ownerType, string name = "") => m_Fsms.GetValueOrDefault(Key(ownerType, name));
    public FsmBase[] GetAllFsms() => [.. m_Fsms.Values];

    public void GetAllFsms(List<FsmBase> results)
    {
        if (results is null)
            throw new ArgumentException("Results is invalid.");
        results.Clear();
        results.AddRange(m_Fsms.Values);
    }

    public IFsm<T> CreateFsm<T>(T owner, params IReadOnlyCollection<FsmState<T>> states) where T : class => CreateFsm("", owner, states);

    public IFsm<T> CreateFsm<T>(string name, T owner, params IReadOnlyCollection<FsmState<T>> states) where T : class
    {
        // The key takes the type argument, not the owner's runtime class: a machine made with T as
        // IProcedureManager is found only under that interface.
        var key = Key(typeof(T), name);
        if (m_Fsms.ContainsKey(key))
            throw new ArgumentException($"Already exist FSM '{key}'.");
        var fsm = Fsm<T>.Create(name, owner, states);
        m_Fsms.Add(key, fsm);
        return fsm;
    }

    public bool DestroyFsm<T>(string name = "") where T : class => DestroyFsm(typeof(T), name);

    public bool DestroyFsm(Type ownerType, string name = "")
    {
        // It leaves the dictionary before Shutdown, so a state that looks it up while leaving
        // finds nothing, and the key is free again.
        if (!m_Fsms.Remove(Key(ownerType, name), out var fsm))
            return false;
        fsm.Shutdown();
        return true;
    }

    public bool DestroyFsm<T>(IFsm<T> fsm) where T : class => DestroyFsm((FsmBase)fsm);

    public bool DestroyFsm(FsmBase fsm) =>
        fsm is null ? throw new ArgumentException("FSM is invalid.") : DestroyFsm(fsm.OwnerType, fsm.Name);

    protected override void OnUpdate()
    {
        // States may make and destroy machines meanwhile.
        m_TempFsms.Clear();
        foreach (var fsm in m_Fsms.Values)
            m_TempFsms.Add(fsm);
        foreach (var fsm in m_TempFsms)
        {
            // One ticked earlier may have destroyed this one. A machine made meanwhile is not in
            // the copy and waits for the next update.
            if (!fsm.IsDestroyed)
                fsm.Update(0, 0);
        }
    }

    protected override void OnDestroyed()
    {
        // GetAllFsms returns an array copy, so callbacks in Shutdown may alter the dictionary
        // without breaking the loop.
        foreach (var fsm in GetAllFsms())
            fsm.Shutdown();
        m_Fsms.Clear();
        m_TempFsms.Clear();
        base.OnDestroyed();
    }

    /// <summary>
    /// A null name counts as the empty one, so both reach the same machine; a null type throws.
    /// </summary>
    private static TypeNamePair Key(Type ownerType, string? name) =>
        new(ownerType ?? throw new ArgumentException("Owner type is invalid."), name ?? "");
}

/// <summary>What a state machine is known by: the class of its owner, and a name if the owner has several.</summary>
public readonly record struct TypeNamePair(Type Type, string Name)
{
    /// <summary>
    /// Type Game.Hero gives "Game.Hero" without a name and "Game.Hero.Move" with the name Move.
    /// </summary>
    public override string ToString() => Name.Length == 0 ? $"{Type.FullName}" : $"{Type.FullName}.{Name}";
}
