/*
 * Extends a program's heartbeat by its source and last time.
 */
using System.Runtime.Serialization;

namespace KXFrameWork.Basalt.Support.IDService;

public sealed class AppHostInfo : AppHostHeartBeat
{
    public string? SourceIP { get; set; }
    public string? LastHeartbeat { get; set; }

    /// <summary>
    /// Hashes machine, account, path and source, so a program that moves gets a new key.
    /// </summary>
    [IgnoreDataMember] public string AutoUniqueKey => $"{ComputerName}{ComputerAccountName}{ExePath}{SourceIP}".MD5ShortG();
}
