using System.Collections.Concurrent;

namespace KXFrameWork.Common;

/// <summary>What a target of the cloud log has done.</summary>
public sealed class AliLogStatus
{
    /// <summary>By the target's name.</summary>
    public static readonly ConcurrentDictionary<string, AliLogStatus> Dict = [];

    /// <summary>Characters of all lines that became records.</summary>
    public long SendSize { get; internal set; }

    /// <summary>Records for which there was no room while the service didn't answer.</summary>
    public int Dropped { get; internal set; }
}
