namespace K7.ServerAPI;

/// <summary>Money, chests, the guided tour.</summary>
public static partial class GameHostApi_Ext_FinancialService
{
    public static partial Task<int> AcceptGuide(this GameHostApi api, params object[] members);
    public static partial Task<int> AddItemForTest(this GameHostApi api, string itemKey, int count, params object[] members);
    public static partial Task<CommonMsgDTO> BuyMoney(this GameHostApi api, int costGold, params object[] members);
    public static partial Task<int> BuyTenZhuzi(this GameHostApi api, string key, params object[] members);
    public static partial Task<int> ClearGuideInfo(this GameHostApi api, params object[] members);
    public static partial Task<CommonStrListMsgDTO> FinishAndGetGuideBonus(this GameHostApi api, string guideId, params object[] members);
    public static partial Task<int> GainDailyMoney(this GameHostApi api, int money, params object[] members);
    public static partial Task<CommonMsgDTO> GetMoneyForTest(this GameHostApi api, int money, params object[] members);
    public static partial Task<int> GetTimeBox(this GameHostApi api, string itemKey, params object[] members);
    public static partial Task<CommonStrListMsgDTO> OpenTimeBox(this GameHostApi api, OpenTimeBoxDTO dto, params object[] members);
    public static partial Task<int> QueryGold(this GameHostApi api, params object[] members);
}
