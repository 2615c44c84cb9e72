using System.Runtime.Serialization;

namespace KXFrameWork.DTO.PBTest;

/// <summary>A message of a room in which two players choose their heroes in turn.</summary>
[ProtoContract]
[ProtoInclude(3, typeof(RankRoomHeartMessage))]
[ProtoInclude(4, typeof(BanHeroMessage))]
[ProtoInclude(5, typeof(PickHeroMessage))]
[ProtoInclude(6, typeof(SubmitTeamMessage))]
[ProtoInclude(7, typeof(ComputeMessage))]
[ProtoInclude(8, typeof(GiveUpMessage))]
[ProtoInclude(9, typeof(RankRoomSyncMessage))]
[ProtoInclude(10, typeof(FinishMessage))]
[ProtoInclude(11, typeof(TimeOutMessage))]
[ProtoInclude(12, typeof(CloseMessage))]
[ProtoInclude(13, typeof(RankInfoMessage))]
[ProtoInclude(14, typeof(RankOtherMessage))]
public class RankV2Message
{
    private byte[]? bytes;

    /// <summary>One of <see cref="RankV2MessageCode"/>.</summary>
    [ProtoMember(1)] public int stateCode;
    [ProtoMember(2)] public int duration;

    /// <summary>The message as it is when they are first asked for: it isn't changed afterwards.</summary>
    [IgnoreDataMember]
    public byte[] ProtoBuf => bytes ??= DirectProtoBufTools.Serialize(this);
}
