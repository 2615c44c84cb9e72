namespace KXFrameWork.Interface.IOC;

/// <summary>What the program sets for the action protocol.</summary>
public interface ISCutArgs : ISolo
{
    bool ForceOldProtocol { get; }

    /// <summary>Seconds between two lines of statistics.</summary>
    int NetTongjiInterval { get; }
}

/// <summary>Goes along with each call.</summary>
public interface IHasAction3ExtraMessage : ISolo
{
    IEnumerable<object> ExtraMessages { get; }
}

public interface IUDPPingHelperArgs : ISolo
{
    /// <summary>The size of datagrams is kept in a file.</summary>
    bool EnableUPPingHelper { get; }
}
