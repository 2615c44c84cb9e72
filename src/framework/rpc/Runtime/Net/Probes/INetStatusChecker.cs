namespace KXFrameWork.Interface.IOC;

public interface INetStatusChecker : ISolo
{
    /// <summary>Finds out whether an address can be reached and tells the logger, later.</summary>
    void Do(string reason, IKXLogger logger, string url);
}
