namespace Engine;

/// <summary>A value that tells its listeners when it becomes another one.</summary>
public sealed class Observable<T>(T value)
{
    private readonly List<Listener> listeners = [];
    private T value = value;

    public T Value
    {
        get => value;
        set
        {
            if (EqualityComparer<T>.Default.Equals(this.value, value))
                return;
            this.value = value;
            foreach (var listener in listeners.ToArray())
                listener.Tell(value);
            listeners.RemoveAll(static listener => listener.IsOver);
        }
    }

    /// <summary>
    /// Calls <paramref name="action"/> with the present value, and with each new one until <paramref name="owner"/> is gone
    /// or the result is disposed.
    /// </summary>
    public IDisposable Subscribe(Action<T> action, EngineObject? owner = null)
    {
        var listener = new Listener(action, owner);
        listeners.Add(listener);
        listener.Tell(value);
        return listener;
    }

    private sealed class Listener(Action<T> action, EngineObject? owner) : IDisposable
    {
        private bool isDisposed;

        public bool IsOver => isDisposed || owner is { Destroyed: true };

        public void Tell(T value)
        {
            if (!IsOver)
                EngineConsole.Guard(action, value);
        }

        public void Dispose() => isDisposed = true;
    }
}
