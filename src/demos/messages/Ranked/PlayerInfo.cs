/*
 * Gathers one player's ban and picks; RankRoomSyncMessage sends two of these, one per side.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class PlayerInfo
{
    [ProtoMember(1)] public string? userKey;
    [ProtoMember(2)] public string? banRole;
    [ProtoMember(3)] public string? pickRole;
    [ProtoMember(4)] public List<SimpleRoleInfo>? pickRoleInfo;
    [ProtoMember(5)] public SimpleRoleInfo? zhujueInfo;
}
