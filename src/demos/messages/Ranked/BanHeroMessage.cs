/*
 * Names the hero to ban by key and index, under BanHero.
 */
namespace KXFrameWork.DTO.PBTest;

[ProtoContract]
public sealed class BanHeroMessage : RankV2Message
{
    [ProtoMember(1)] public string? key;
    [ProtoMember(2)] public int index;

    public BanHeroMessage() => stateCode = (int)RankV2MessageCode.BanHero;
}
