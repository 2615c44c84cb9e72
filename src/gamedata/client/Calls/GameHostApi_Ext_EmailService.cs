namespace K7.ServerAPI;

/// <summary>Letters.</summary>
public static partial class GameHostApi_Ext_EmailService
{
    public static partial Task<BonusMsgDTO> DeliverMail(this GameHostApi api, int id, params object[] members);
    public static partial Task<List<Email>> GetMailList(this GameHostApi api, params object[] members);
    public static partial Task<bool> GMSendEmail(this GameHostApi api, Email email, int uid, params object[] members);
    [Flying] public static partial Task<bool> HasNewMail(this GameHostApi api, params object[] members);
    public static partial Task<Email> ReadMail(this GameHostApi api, int id, params object[] members);
}
