/*
 * Holds the data that clients and hosts exchange to register, log in, prove a real name and create
 * a player, with the codes that tell how a step went. protobuf-net turns the contracts into bytes;
 * with AllPublic it numbers the public members by the order of their names, not of their lines.
 * Adding, removing or renaming a property can therefore move the numbers of others, and both ends
 * must change together. Enum values travel as numbers, so those must stay put as well. The only
 * logic is the choice of a text for a refusal code.
 */
namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgRegister : ClientMsgBase
{
    public string? Username { get; set; }
    public string? Password { get; set; }
    public string? RecommendCode { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgRegister
{
    /// <summary>
    /// By name the order is Code 1, Token 2, Uid 3. A new property called Msg would take 2 and push
    /// Token to 3 and Uid to 4, so a client built before the change would misread the reply.
    /// </summary>
    public int Code { get; set; }
    public int Uid { get; set; }
    public string? Token { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgLogin : ClientMsgBase
{
    public string? Username { get; set; }
    public string? Password { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgLogin
{
    public int Code { get; set; }
    public int Uid { get; set; }
    public string? Token { get; set; }
    public RealNameUserType UserType { get; set; }
}

/// <summary>What hosts answer.</summary>
public static class ServerCode
{
    /// <summary>
    /// Zero is also what an int holds before it is set, so by this table a code that nobody filled
    /// in reads as success; a failing path has to set its code.
    /// </summary>
    public const int OK = 0;
    public const int ERROR = 1001;
    public const int NET_ERROR = 1002;
    public const int UNKNOW_ERROR = 1003;
    public const int NEED_TOKENLOGIN = 1004;
    public const int WRONG_PASSWORD = 1005;
    public const int NO_USER = 1006;
    public const int DUPLICATE_NAME = 1007;
    public const int NO_GM = 1008;
    public const int INVALID_TOKEN = 1009;
    public const int LIMIT_REGISTER = 1010;
    public const int REPETION = 2001;
    public const int NUll_USERNAME = 2002;
}

/// <summary>A game host that players can choose.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct ServerNode
{
    public string? Name { get; set; }
    public string? Address { get; set; }
    public string? Tag { get; set; }
}

/// <summary>Travels with each call to the passport host.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class LoginHostClientInfo
{
    public string? AnalyticsExtra { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct CMsg_TokenLogin
{
    public string? Token { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_TokenLogin
{
    public TokenLoginRetCode RetCode { get; set; }
    public RealNameUserType UserType { get; set; }
    public string? Msg { get; set; }
    public int Uid { get; set; }
    public string? Username { get; set; }
    public string? UserSessionToken { get; set; }
    public bool IsNewUser { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgTokenLogin : ClientMsgBase
{
    public string? Token { get; set; }
}

/// <summary>The way into the game, or why it is closed.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct GameHost_TokenLogin
{
    public TokenLoginRetCode RetCode { get; set; }
    public RealNameUserType UserType { get; set; }
    public string? Msg { get; set; }
    public int Uid { get; set; }
    public string? Username { get; set; }
    public string? UserSessionToken { get; set; }
    public bool IsNewUser { get; set; }
    /// <summary>
    /// Sorts first by name, so here IsNewUser is 2, Msg 3 and RetCode 4, while in SMsg_TokenLogin
    /// they are 1, 2 and 3. The two share their other properties, yet the bytes of one can't be
    /// read as the other.
    /// </summary>
    public int AutoExitCountDown { get; set; }
}

public enum TokenLoginRetCode
{
    Success = 1,
    InvalidToken = 2,
    Ban = 3,
    GMOnline = 4,
    NoRealNameAuth = 5,
    ForbiddenMinors = 6,
    Failed = 7,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct GameHost_ServerInfo
{
    public int OnlineCount { get; set; }
}

/// <summary>Travels with each call: who calls, and how much of his data he has.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class UserSessionToken
{
    public string? Token { get; set; }
    public int Uid { get; set; }
    public string? DeviceId { get; set; }
    public string? Channel { get; set; }
    public string? Distinct_id { get; set; }
    public int GameDataVersion { get; set; }
}

/// <summary>Why a host refused a call.</summary>
public static class NeedAuthCode
{
    public const string OK = "OK";
    public const string Error = "Error";
    public const string TokenInvalid = "TokenInvalid";
    public const string MinorsForbidden = "MinorsForbidden";
    public const string Timeout = "Timeout";

    /// <summary>
    /// Matches the exact text, case included. Null, OK, Error and unknown codes end in the last
    /// arm, a general call error. Even OK gives an error text, so ask only once a call has been
    /// refused.
    /// </summary>
    public static string GetCodeMessage(string? code) => code switch
    {
        TokenInvalid => "登录信息失效，请重新登录",
        MinorsForbidden => "您处于禁用时间段登录，系统将强制下线休息，请合理安排游戏时间，注意休息。",
        Timeout => "服务器调用超时",
        _ => "服务器调用错误",
    };
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgCreateNewUser : ClientMsgBase
{
    public string? name { get; set; }
    public int sex { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgCreateNewGameData : ClientMsgBase
{
    public int uid { get; set; }
    public string? name { get; set; }
    public int sex { get; set; }
    public string? painting { get; set; }
    public string? model { get; set; }
    public string? action { get; set; }
    public string? vfx { get; set; }
}

/// <summary>
/// Unlike the other enums for login it has a member at 0, so a value that was not set reads as
/// Male.
/// </summary>
public enum GenderType
{
    Male = 0,
    Female = 1,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct CMsg_RealNameAuth
{
    public string? IdCard { get; set; }
    public string? RealName { get; set; }
    public string? Token { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_RealNameAuth
{
    public RealNameAuthRetCode RetCode { get; set; }
    public RealNameUserType UserType { get; set; }
    public DateTime Birthday { get; set; }
}

public enum RealNameAuthRetCode
{
    Success = 1,
    WrongCode = 2,
    Existing = 3,
    TokenExpired = 4,
    Failed = 5,
}

/// <summary>
/// Numbered apart from RealNameAuthRetCode: Success is 2 here and 1 there, so a cast from this enum
/// to that one turns a success into WrongCode.
/// </summary>
public enum RealNameAuthStatus
{
    Checking = 1,
    Success = 2,
    Fail = 3,
    None = 4,
    Error = 5,
}

/// <summary>
/// The numbers aren't a scale of age: SecretUser and Checking come after Adult, so a test such as
/// &gt;= Adult would also take in users still being checked. Compare with the named members.
/// </summary>
public enum RealNameUserType
{
    Unauthorized = 1,
    Age0to8 = 2,
    Age8to16 = 3,
    Age16to18 = 4,
    Adult = 5,
    SecretUser = 6,
    Checking = 7,
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct CMsg_PhoneLogin
{
    public string? Phone { get; set; }
    public string? Code { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_PhoneLogin
{
    public string? UserName { get; set; }
    public string? Token { get; set; }
    public PhoneLoginRetCode Rst { get; set; }
}

/// <summary>
/// Two values mean success: LoginSuccess and RegisterSuccess. A test for the first alone would take
/// a new account for a failure.
/// </summary>
public enum PhoneLoginRetCode
{
    LoginSuccess = 1,
    RegisterSuccess = 2,
    KeyIsInvalid = 3,
    WrongVfCode = 4,
    Forbidden = 5,
    IpForbidden = 6,
    DeviceForbidden = 7,
    Ban = 8,
    GMOnline = 9,
    Failed = 10,
}

public enum VerifyCodeRetCode
{
    Success = 1,
    NotInit = 2,
    Invalid = 3,
    LimitPerDay = 4,
    NotExpire = 5,
    Failed = 6,
    Exist = 7,
    NotExist = 8,
    AlreadyExist = 9,
}
