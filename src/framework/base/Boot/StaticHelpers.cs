namespace KXFrameWork.Common;

/// <summary>Lets a class run something while its static fields are set: it keeps the result in one of them.</summary>
public sealed class StaticCaller
{
    private static readonly StaticCaller single = new();

    private StaticCaller() { }

    public static StaticCaller Run(Action action)
    {
        action();
        return single;
    }

    public static StaticCaller Create<T>() where T : new()
    {
        New<T>.Make();
        return single;
    }
}

public static class StaticWrapper
{
    public static void Do(Action action) => action();
    public static T Do<T>(Func<T> func) => func();
}

/// <summary>Sets static members up now and again for each session of play, and takes them down between two.</summary>
public sealed class StaticMemberCreateHelper
{
    private StaticMemberCreateHelper() { }

    public static StaticMemberCreateHelper Create(Action setup, Action tireDown)
    {
        setup();
        ApplicationEventHub.OnPlayModeBooted += setup;
        ApplicationEventHub.OnExitEditMode += tireDown;
        return new();
    }
}

public sealed class RunWhenExitEditMode
{
    private RunWhenExitEditMode() { }

    public static RunWhenExitEditMode Create(Action action)
    {
        ApplicationEventHub.OnExitEditMode += action;
        return new();
    }
}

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
