using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Money, chests, the guided tour.</summary>
public static class GameHostApi_Ext_FinancialService
{
    public static Task<int> AcceptGuide(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(AcceptGuide), CallDetail.Main, members: members);

    public static Task<int> AddItemForTest(this GameHostApi api, string itemKey, int count, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync2(nameof(AddItemForTest), itemKey, count, CallDetail.Main, members: members);

    public static Task<CommonMsgDTO> BuyMoney(this GameHostApi api, int costGold, params object[] members) =>
        api.RpcClient!.Expect<CommonMsgDTO>().CallAsync1(nameof(BuyMoney), costGold, CallDetail.Main, members: members);

    public static Task<int> BuyTenZhuzi(this GameHostApi api, string key, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(BuyTenZhuzi), key, CallDetail.Main, members: members);

    public static Task<int> ClearGuideInfo(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(ClearGuideInfo), CallDetail.Main, members: members);

    public static Task<CommonStrListMsgDTO> FinishAndGetGuideBonus(this GameHostApi api, string guideId, params object[] members) =>
        api.RpcClient!.Expect<CommonStrListMsgDTO>().CallAsync1(nameof(FinishAndGetGuideBonus), guideId, CallDetail.Main, members: members);

    public static Task<int> GainDailyMoney(this GameHostApi api, int money, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(GainDailyMoney), money, CallDetail.Main, members: members);

    public static Task<CommonMsgDTO> GetMoneyForTest(this GameHostApi api, int money, params object[] members) =>
        api.RpcClient!.Expect<CommonMsgDTO>().CallAsync1(nameof(GetMoneyForTest), money, CallDetail.Main, members: members);

    public static Task<int> GetTimeBox(this GameHostApi api, string itemKey, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(GetTimeBox), itemKey, CallDetail.Main, members: members);

    public static Task<CommonStrListMsgDTO> OpenTimeBox(this GameHostApi api, OpenTimeBoxDTO dto, params object[] members) =>
        api.RpcClient!.Expect<CommonStrListMsgDTO>().CallAsync1(nameof(OpenTimeBox), dto, CallDetail.Main, members: members);

    public static Task<int> QueryGold(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(QueryGold), CallDetail.Main, members: members);
}
