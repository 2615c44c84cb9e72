namespace KXFrameWork.Interface.IOC;

/// <summary>What a logging stack can tell of itself.</summary>
public interface IHasLoggerInfo
{
    int MaxLogLen { get; }
}
