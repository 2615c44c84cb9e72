namespace KXFrameWork.Interface.IOC;

/// <summary>What the program sets for the action protocol.</summary>
public interface ISCutArgs : ISolo
{
    bool ForceOldProtocol { get; }

    /// <summary>Seconds between two lines of statistics.</summary>
    int NetTongjiInterval { get; }
}
