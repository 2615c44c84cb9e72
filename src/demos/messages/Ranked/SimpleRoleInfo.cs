/*
 * Describes one role for PlayerInfo and PickHeroMessage, which hold it as a nested message.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class SimpleRoleInfo
{
    [ProtoMember(1)] public string? name;
    [ProtoMember(2)] public string? head;
    [ProtoMember(3)] public string? spXinhun;
    [ProtoMember(4)] public int forceNum;
}
