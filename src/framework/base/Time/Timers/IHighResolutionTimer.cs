namespace KXFrameWork.Interface.IOC;

/// <summary>Ticks every few milliseconds on a thread of its own.</summary>
public interface IHighResolutionTimer : IDisposable
{
    int PeriodMS { get; }

    /// <summary>What every tick gets.</summary>
    object? UserState { get; }

    IHighResolutionTimer Start();
}
