/*
 * Requests and data by which hosts and game servers announce themselves and are listed.
 * AppHostBasic grows into AppHostHeartBeat, which a host sends, and that into AppHostInfo, which
 * GetAllAppHost brings back. Game servers have the same pair in GameServerHeartBeat and
 * GetAllGameServer, both built on GameServerBasic.
 */
using System.Runtime.Serialization;
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>A program that serves somewhere.</summary>
public class AppHostBasic
{
    public string? NickName { get; set; }

    /// <summary>When it started, in Beijing's time.</summary>
    public string? BirthDayBJ { get; set; }

    public string? ComputerName { get; set; }
    public string? ComputerAccountName { get; set; }
    public string? URL { get; set; }
    public string? ExePath { get; set; }
    public string? ExeName => Path.GetFileNameWithoutExtension(ExePath);
}

/// <summary>
/// What the host sent, together with its address and the time of the last heartbeat.
/// </summary>
public sealed class AppHostInfo : AppHostHeartBeat
{
    public string? SourceIP { get; set; }
    public string? LastHeartbeat { get; set; }

    /// <summary>
    /// BirthDayBJ is no part of it, so a restart keeps the key, while another SourceIP makes a new
    /// one.
    /// </summary>
    [IgnoreDataMember] public string AutoUniqueKey => $"{ComputerName}{ComputerAccountName}{ExePath}{SourceIP}".MD5ShortG();
}

[PlatformRoute("/AppHostHeartBeat", SignedIn = true)]
public class AppHostHeartBeat : AppHostBasic, IReturnVoid
{
    /// <summary>
    /// Chosen by the sender, in milliseconds; game servers have the fixed ExpirePeriod instead.
    /// </summary>
    public int ExpireMS { get; set; }
}

[PlatformRoute("/AppHosts")]
public sealed class GetAllAppHost : IReturn<List<AppHostInfo>>;

[ProtoContract]
public class GameServerBasic
{
    [ProtoMember(1)] public string? Name { get; set; }
    [ProtoMember(2)] public string? URL { get; set; }
}

/// <summary>The server is still there.</summary>
[ProtoContract]
[PlatformRoute("/GameServer/HeartBeat", SignedIn = true)]
public sealed class GameServerHeartBeat : GameServerBasic, IReturnVoid
{
    /// <summary>In milliseconds: then it counts as gone.</summary>
    public const int ExpirePeriod = 20000;
}

[ProtoContract]
[PlatformRoute("/GameServer/GetAll", SignedIn = true)]
public sealed class GetAllGameServer : IReturn<List<GameServerBasic>>;

[PlatformRoute("/GetGameServerListAsCSV")]
public sealed class GetGameServerListAsCSV : List<GameServerBasic>, IReturn<GameServerBasic>
{
    public GetGameServerListAsCSV() { }
    /// <summary>
    /// Copies the elements, so the list doesn't follow later changes to the source.
    /// </summary>
    public GetGameServerListAsCSV(IEnumerable<GameServerBasic> servers) : base(servers) { }
}
