namespace KXFrameWork.Interface.IOC;

/// <summary>What a logging stack can tell of itself.</summary>
public interface IHasLoggerInfo
{
    int MaxLogLen { get; }
}

internal sealed class LoggerInfo : IHasLoggerInfo
{
    public int MaxLogLen => XmlLogCoreStatus.MaxLogLen;
}
