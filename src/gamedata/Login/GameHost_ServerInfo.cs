/*
 * Reports a host's online count; an unset struct reads as 0 players.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct GameHost_ServerInfo
{
    public int OnlineCount { get; set; }
}
