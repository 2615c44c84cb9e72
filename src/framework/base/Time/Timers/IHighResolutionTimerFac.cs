namespace KXFrameWork.Interface.IOC;

public interface IHighResolutionTimerFac
{
    /// <summary>The timer isn't started yet.</summary>
    IHighResolutionTimer Create(string name, int periodMS, object? userState, Action<object?> onTick);

    IHighResolutionTimer CreateAndStart(string name, int periodMS, object? userState, Action<object?> onTick);
}
