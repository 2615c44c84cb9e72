using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Journeys.</summary>
public static class GameHostApi_Ext_RogueLikeService
{
    public static Task ClearRoguelikeAll(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(ClearRoguelikeAll), CallDetail.Main, members: members);

    public static Task ClearRoguelikeRuntimeData(this GameHostApi api, string key, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(ClearRoguelikeRuntimeData), key, CallDetail.Main, members: members);

    public static Task<List<BonusDTO>> RoguelikeFinish(this GameHostApi api, string key, int round, int score, int finishType, params object[] members) =>
        api.RpcClient!.Expect<List<BonusDTO>>().CallAsync4(nameof(RoguelikeFinish), key, round, score, finishType, CallDetail.Main, members: members).OrEmpty();

    public static Task SaveRoguelikeRuntimeData(this GameHostApi api, string key, string rogueLikeData, params object[] members) =>
        api.RpcClient!.CallAsync2(nameof(SaveRoguelikeRuntimeData), key, rogueLikeData, CallDetail.Main, members: members);

    public static Task<bool> UnlockRecord(this GameHostApi api, string key, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(UnlockRecord), key, CallDetail.Main, members: members);
}
