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
