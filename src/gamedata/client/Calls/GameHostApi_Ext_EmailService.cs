using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Letters.</summary>
public static class GameHostApi_Ext_EmailService
{
    public static Task<BonusMsgDTO> DeliverMail(this GameHostApi api, int id, params object[] members) =>
        api.RpcClient!.Expect<BonusMsgDTO>().CallAsync1(nameof(DeliverMail), id, CallDetail.Main, members: members);

    public static Task<List<Email>> GetMailList(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<Email>>().CallAsync0(nameof(GetMailList), CallDetail.Main, members: members).OrEmpty();

    public static Task<bool> GMSendEmail(this GameHostApi api, Email email, int uid, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync2(nameof(GMSendEmail), email, uid, CallDetail.Main, members: members);

    public static Task<bool> HasNewMail(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync0(nameof(HasNewMail), CallDetail.Flying, members: members);

    public static Task<Email> ReadMail(this GameHostApi api, int id, params object[] members) =>
        api.RpcClient!.Expect<Email>().CallAsync1(nameof(ReadMail), id, CallDetail.Main, members: members);
}
