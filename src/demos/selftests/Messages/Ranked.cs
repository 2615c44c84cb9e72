/*
 * Defines the messages of a room where heroes are banned and picked. RankV2Message holds the code
 * and lists the subclasses with ProtoInclude, so bytes read as the base yield the right subclass;
 * each subclass sets its code in its constructor. A new message therefore needs a value in
 * RankV2MessageCode, a constructor that sets it, and a ProtoInclude number that neither another
 * subclass nor a field of the base uses.
 */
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
    /// <summary>
    /// Stays out of the bytes, as it has no ProtoMember.
    /// </summary>
    private byte[]? bytes;

    /// <summary>One of <see cref="RankV2MessageCode"/>.</summary>
    [ProtoMember(1)] public int stateCode;
    [ProtoMember(2)] public int duration;

    /// <summary>The message as it is when they are first asked for: it isn't changed afterwards.</summary>
    [IgnoreDataMember]
    public byte[] ProtoBuf => bytes ??= DirectProtoBufTools.Serialize(this);
}

/// <summary>
/// These numbers travel in stateCode and are apart from those of ProtoInclude: BanHero is 1 here
/// and 4 there.
/// </summary>
public enum RankV2MessageCode
{
    /// <summary>
    /// Also what an int starts with, so a bare RankV2Message without a code looks like a Heart.
    /// </summary>
    Heart = 0,
    BanHero = 1,
    PickHero = 2,
    GiveUp = 3,
    SubmitTeam = 4,
    Sync = 5,
    Compute = 6,
    Finish = 7,
    TimeOut = 8,
    Close = 9,
    RankInfo = 10,
    Other = 11,
}

[ProtoContract]
public sealed class BanHeroMessage : RankV2Message
{
    /// <summary>
    /// May reuse number 1, though stateCode has it in the base: a subclass's fields are nested
    /// under its ProtoInclude number.
    /// </summary>
    [ProtoMember(1)] public string? key;
    [ProtoMember(2)] public int index;

    /// <summary>
    /// The cast is needed because stateCode is an int.
    /// </summary>
    public BanHeroMessage() => stateCode = (int)RankV2MessageCode.BanHero;
}

[ProtoContract]
public sealed class CloseMessage : RankV2Message
{
    /// <summary>
    /// Adds no fields: the code says it all, as with GiveUpMessage and RankRoomHeartMessage.
    /// </summary>
    public CloseMessage() => stateCode = (int)RankV2MessageCode.Close;
}

[ProtoContract]
public sealed class ComputeMessage : RankV2Message
{
    [ProtoMember(1)] public string? playerAInfo;
    [ProtoMember(2)] public string? playerBInfo;
    [ProtoMember(3)] public string? rankInfo;

    public ComputeMessage() => stateCode = (int)RankV2MessageCode.Compute;
}

[ProtoContract]
public sealed class FinishMessage : RankV2Message
{
    [ProtoMember(1)] public int rankid;
    [ProtoMember(2)] public string? winUserkey;
    [ProtoMember(3)] public string? rankInfo;

    public FinishMessage() => stateCode = (int)RankV2MessageCode.Finish;
}

[ProtoContract]
public sealed class GiveUpMessage : RankV2Message
{
    /// <summary>
    /// Doesn't say who gives up, so whoever receives it has to know the sender.
    /// </summary>
    public GiveUpMessage() => stateCode = (int)RankV2MessageCode.GiveUp;
}

[ProtoContract]
public sealed class PickHeroMessage : RankV2Message
{
    [ProtoMember(1)] public string? key;
    [ProtoMember(2)] public int index;
    /// <summary>
    /// Null when the sender leaves it out, as with other nested messages here.
    /// </summary>
    [ProtoMember(3)] public SimpleRoleInfo? info;

    public PickHeroMessage() => stateCode = (int)RankV2MessageCode.PickHero;
}

[ProtoContract]
public sealed class PlayerInfo
{
    [ProtoMember(1)] public string? userKey;
    [ProtoMember(2)] public string? banRole;
    [ProtoMember(3)] public string? pickRole;
    /// <summary>
    /// An empty list leaves nothing in the bytes and comes back as null, so readers have to take
    /// both as none.
    /// </summary>
    [ProtoMember(4)] public List<SimpleRoleInfo>? pickRoleInfo;
    [ProtoMember(5)] public SimpleRoleInfo? zhujueInfo;
}

[ProtoContract]
public sealed class RankInfoMessage : RankV2Message
{
    [ProtoMember(1)] public string? rankInfo;

    public RankInfoMessage() => stateCode = (int)RankV2MessageCode.RankInfo;
}

[ProtoContract]
public sealed class RankOtherMessage : RankV2Message
{
    [ProtoMember(1)] public string? msg;

    public RankOtherMessage() => stateCode = (int)RankV2MessageCode.Other;
}

[ProtoContract]
public sealed class RankRoomHeartMessage : RankV2Message
{
    public RankRoomHeartMessage() => stateCode = (int)RankV2MessageCode.Heart;
}

[ProtoContract]
public sealed class RankRoomSyncMessage : RankV2Message
{
    /// <summary>
    /// Each side has a field of its own, so one can be missing without moving the other.
    /// </summary>
    [ProtoMember(1)] public PlayerInfo? player1;
    [ProtoMember(2)] public PlayerInfo? player2;

    public RankRoomSyncMessage() => stateCode = (int)RankV2MessageCode.Sync;
}

[ProtoContract]
public sealed class SimpleRoleInfo
{
    [ProtoMember(1)] public string? name;
    [ProtoMember(2)] public string? head;
    [ProtoMember(3)] public string? spXinhun;
    /// <summary>
    /// An int can't tell a missing value from 0; the strings above are null when missing.
    /// </summary>
    [ProtoMember(4)] public int forceNum;
}

[ProtoContract]
public sealed class SubmitTeamMessage : RankV2Message
{
    [ProtoMember(1)] public string? teamInfo;

    public SubmitTeamMessage() => stateCode = (int)RankV2MessageCode.SubmitTeam;
}

[ProtoContract]
public sealed class TimeOutMessage : RankV2Message
{
    /// <summary>
    /// Names the player in the message itself, unlike GiveUpMessage.
    /// </summary>
    [ProtoMember(1)] public string? userkey;

    public TimeOutMessage() => stateCode = (int)RankV2MessageCode.TimeOut;
}
