namespace KXFrameWork.Interface.IOC;

/// <summary>Ticks every few milliseconds on a thread of its own.</summary>
public interface IHighResolutionTimer : IDisposable
{
    int PeriodMS { get; }

    /// <summary>What every tick gets.</summary>
    object? UserState { get; }

    IHighResolutionTimer Start();
}

public interface IHighResolutionTimerFac
{
    /// <summary>The timer isn't started yet.</summary>
    IHighResolutionTimer Create(string name, int periodMS, object? userState, Action<object?> onTick);

    IHighResolutionTimer CreateAndStart(string name, int periodMS, object? userState, Action<object?> onTick);
}
