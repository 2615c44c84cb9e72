using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Accounts, and where the game hosts are.</summary>
public static class LoginHostApi_Ext_KXPassportService
{
    public static Task<string> GetServerConfigString(this LoginHostApi api, string key, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync1(nameof(GetServerConfigString), key, CallDetail.Flying, members: members);

    public static Task<List<ServerNode>> GetServerList(this LoginHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<ServerNode>>().CallAsync0(nameof(GetServerList), CallDetail.Flying, members: members).OrEmpty();

    public static Task<string> MWDevTest_Echo(this LoginHostApi api, string msg, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync1(nameof(MWDevTest_Echo), msg, CallDetail.Flying, members: members);

    public static Task<Boxed<int, int>> MWDevTest_LongCall(this LoginHostApi api, string memo, int seq, int ms, params object[] members) =>
        api.RpcClient!.Expect<Boxed<int, int>>().CallAsync3(nameof(MWDevTest_LongCall), memo, seq, ms, CallDetail.Flying, members: members);

    public static Task<SMsgLogin> Login(this LoginHostApi api, CMsgLogin req, params object[] members) =>
        api.RpcClient!.Expect<SMsgLogin>().CallAsync1(nameof(Login), req, CallDetail.Flying, members: members);

    public static Task<SMsg_RealNameAuth> RealNameAuth(this LoginHostApi api, CMsg_RealNameAuth req, params object[] members) =>
        api.RpcClient!.Expect<SMsg_RealNameAuth>().CallAsync1(nameof(RealNameAuth), req, CallDetail.Flying, members: members);

    public static Task<SMsgRegister> Register(this LoginHostApi api, CMsgRegister req, params object[] members) =>
        api.RpcClient!.Expect<SMsgRegister>().CallAsync1(nameof(Register), req, CallDetail.Flying, members: members);
}
