namespace KXFrameWork.Common;

/// <summary>Runs an action when the last reference to it has gone. It runs on the collector's thread and must not throw.</summary>
public sealed class PassiveResourceDisposer(Action? onDispose)
{
    public static PassiveResourceDisposer Create(Action? disposeAction) => new(disposeAction);

    public static PassiveResourceDisposer Create(Action? onCreate, Action? onDispose)
    {
        onCreate?.Invoke();
        return new(onDispose);
    }

    ~PassiveResourceDisposer() => onDispose?.Invoke();
}
