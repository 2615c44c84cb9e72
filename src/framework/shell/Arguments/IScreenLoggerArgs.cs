namespace KXFrameWork.Interface.IOC;

public interface IScreenLoggerArgs
{
    /// <summary>Developers see the log on the screen.</summary>
    bool ShowScreenLogger { get; }
}
