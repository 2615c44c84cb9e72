namespace KXFrameWork.Common;

public sealed class HighResolutionTimerFacDefault
    : SingletonI<HighResolutionTimerFacDefault, IHighResolutionTimerFac>, IHighResolutionTimerFac
{
    public IHighResolutionTimer Create(string name, int periodMS, object? userState, Action<object?> onTick) =>
        new HighResolutionTimerDefault(name, periodMS, userState, onTick);

    public IHighResolutionTimer CreateAndStart(string name, int periodMS, object? userState, Action<object?> onTick) =>
        Create(name, periodMS, userState, onTick).Start();
}
