/*
 * Names the hero picked by key and index, with optional role details beside them.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class PickHeroMessage : RankV2Message
{
    [ProtoMember(1)] public string? key;
    [ProtoMember(2)] public int index;
    [ProtoMember(3)] public SimpleRoleInfo? info;

    public PickHeroMessage() => stateCode = (int)RankV2MessageCode.PickHero;
}
