namespace KXFrameWork.Interface.IOC;

/// <summary>A logger that always knows which of its lines are written.</summary>
public interface IHasLogLevels
{
    LogLevels Levels { get; }
}
