/*
 * Defines what clients ask of a host during play and what it answers, on assets, cards, medicine,
 * boxes, maps and story scripts, and also the messages that a host pushes without a request.
 * Requests that derive from ClientMsgBase can be handled through that one type, while replies
 * share no base and carry their own code and text. protobuf-net numbers the properties by name, so
 * a change to them must reach both ends together.
 */
namespace RV58.Server.Shared;

/// <summary>The base of what clients ask in one piece.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ClientMsgBase;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CommonMsgDTO
{
    public CommonRetCode RetCode { get; set; }
    public string Msg { get; set; } = "";

    public static CommonMsgDTO SuccessMsg(string msg) => new() { RetCode = CommonRetCode.Success, Msg = msg };
    public static CommonMsgDTO FailMsg(string msg) => new() { RetCode = CommonRetCode.Fail, Msg = msg };
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CommonStrListMsgDTO
{
    public CommonRetCode RetCode { get; set; }
    public string Msg { get; set; } = "";
    /// <summary>
    /// Stays empty in what both factories return, so a caller adds the entries afterwards. By name
    /// it comes third, after Msg and RetCode, which thus keep the numbers they have in
    /// CommonMsgDTO.
    /// </summary>
    public List<string> Rst { get; set; } = [];

    public static CommonStrListMsgDTO SuccessMsg(string msg) => new() { RetCode = CommonRetCode.Success, Msg = msg };
    public static CommonStrListMsgDTO FailMsg(string msg) => new() { RetCode = CommonRetCode.Fail, Msg = msg };
}

public enum CommonRetCode
{
    Success = 1,
    Fail = 2,
    Other = 3,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgSyncAsset
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int Gold { get; set; }
    public int Silver { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsg_LevelUpGameCard
{
    public LevelUpGameCardRetCode RetCode { get; set; }
    public string? Msg { get; set; }
}

/// <summary>
/// Success and PlayerLevelUp are separate values, so a test for Success alone misses the second.
/// </summary>
public enum LevelUpGameCardRetCode
{
    Success = 1,
    PlayerLevelUp = 2,
    Fail = 3,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgUseMedecine : ClientMsgBase
{
    public string? MedKey { get; set; }
    public string? RoleKey { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgUseMedecine
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int DeltaHp { get; set; }
    public int DeltaMp { get; set; }
    public int DeltaNuqi { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct OpenTimeBoxDTO
{
    public string? BoxKey { get; set; }
    public bool UseMoney { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgGameMapUpdate : ClientMsgBase
{
    public string? mapKey { get; set; }
    public string? mapContent { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgRunServerScript : ClientMsgBase
{
    public string? ScriptId { get; set; }
    public string? EventId { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ServerStoryResult
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int Result { get; set; }
    /// <summary>
    /// Null unless set. protobuf-net writes nothing for an empty dictionary, so one sent empty
    /// arrives as null, and readers must check for that.
    /// </summary>
    public Dictionary<string, int>? Items { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_PushDown
{
    public PushMsgType Type { get; set; }
    public string? Msg { get; set; }
}

/// <summary>Why the host speaks to a player unasked.</summary>
public enum PushMsgType
{
    Logout = 1,
    /// <summary>
    /// Shares its name but not its number with TokenLoginRetCode.GMOnline, which is 4. Convert
    /// between the two by name, not by a cast.
    /// </summary>
    GMOnline = 2,
    MinorsForbidden = 3,
    FriendFight = 4,
}
