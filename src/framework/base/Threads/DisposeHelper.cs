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

/// <summary>As <see cref="DisposeHelper"/>, with a state that the action gets, so that nothing is captured.</summary>
public readonly struct DisposeHelperT<T>(T state, Action<T>? onDispose) : IDisposable
{
    public T State => state;
    public void Dispose() => onDispose?.Invoke(state);
}

/// <summary>Has nothing to release.</summary>
public sealed class DummyDisposable : IDisposable
{
    public static readonly DummyDisposable Instance = new();
    public static readonly DummyDisposable I = Instance;

    public void Dispose() { }
}
