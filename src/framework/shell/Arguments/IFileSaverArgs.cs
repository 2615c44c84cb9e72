namespace KXFrameWork.Interface.IOC;

public interface IFileSaverArgs
{
    /// <summary>Runs on the main thread.</summary>
    Action<string>? OnDiskFullMainThreaded { get; }
}
