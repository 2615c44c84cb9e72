using KXFrameWork.Scut.RPC;

namespace K7.ServerAPI;

/// <summary>Accounts, and where the game hosts are.</summary>
public static partial class LoginHostApi_Ext_KXPassportService
{
    [Flying] public static partial Task<string> GetServerConfigString(this LoginHostApi api, string key, params object[] members);
    [Flying] public static partial Task<List<ServerNode>> GetServerList(this LoginHostApi api, params object[] members);
    [Flying] public static partial Task<string> MWDevTest_Echo(this LoginHostApi api, string msg, params object[] members);
    [Flying] public static partial Task<Boxed<int, int>> MWDevTest_LongCall(this LoginHostApi api, string memo, int seq, int ms, params object[] members);
    [Flying] public static partial Task<SMsgLogin> Login(this LoginHostApi api, CMsgLogin req, params object[] members);
    [Flying] public static partial Task<SMsg_RealNameAuth> RealNameAuth(this LoginHostApi api, CMsg_RealNameAuth req, params object[] members);
    [Flying] public static partial Task<SMsgRegister> Register(this LoginHostApi api, CMsgRegister req, params object[] members);
}
