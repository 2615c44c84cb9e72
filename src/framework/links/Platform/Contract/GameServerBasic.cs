/*
 * Name and address of a game server, shared by its heartbeat and the server lists.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
public class GameServerBasic
{
    [ProtoMember(1)] public string? Name { get; set; }
    [ProtoMember(2)] public string? URL { get; set; }
}
