namespace K7.ServerAPI;

/// <summary>The arena.</summary>
public static partial class GameHostApi_Ext_LeitaiService
{
    public static partial Task AddLeitaiTicket(this GameHostApi api, int count, params object[] members);
    public static partial Task<Dictionary<int, LeitaiInfo>> GetLeitaiInfoList(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<LeitaiInfo> GetOrCreateLeitaiInfo(this GameHostApi api, params object[] members);
    public static partial Task ResetAllLeitaiInfo(this GameHostApi api, params object[] members);
    public static partial Task<LeitaiRetCode> UpdateLeitaiTeamInfo(this GameHostApi api, params object[] members);
    public static partial Task<LeitaiRetCode> UseLeitaiTicket(this GameHostApi api, int heUid, params object[] members);
}
