namespace KXFrameWork.Interface.IOC;

public interface IUDPPingHelperArgs : ISolo
{
    /// <summary>The size of datagrams is kept in a file.</summary>
    bool EnableUPPingHelper { get; }
}
