namespace MLib;

/// <summary>Runs an action at the end of a <c>using</c> block, on every disposal of every copy.</summary>
public readonly struct DisposeHelper(Action? onDispose) : IDisposable
{
    public static DisposeHelper Create(Action? onDispose) => new(onDispose);

    public static DisposeHelper Create(Action? onCreate, Action? onDispose)
    {
        onCreate?.Invoke();
        return new(onDispose);
    }

    public static DisposeHelperT<T> Create<T>(T state, Action<T>? onDispose) => new(state, onDispose);

    public static DisposeHelperT<T> Create<T>(T state, Action<T>? onCreate, Action<T>? onDispose)
    {
        onCreate?.Invoke(state);
        return new(state, onDispose);
    }

    public void Dispose() => onDispose?.Invoke();
}
