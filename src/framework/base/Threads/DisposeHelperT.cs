namespace MLib;

/// <summary>As <see cref="DisposeHelper"/>, with a state that the action gets, so that nothing is captured.</summary>
public readonly struct DisposeHelperT<T>(T state, Action<T>? onDispose) : IDisposable
{
    public T State => state;
    public void Dispose() => onDispose?.Invoke(state);
}
